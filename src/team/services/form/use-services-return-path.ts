import { useSearchParams } from 'react-router'
import { resolveServicesReturnPath } from '../service-paths'

/** Where a form leads back to: the price list, or what it was opened in the middle of. */
export const useServicesReturnPath = (): string => resolveServicesReturnPath(useSearchParams()[0].get('returnTo'))

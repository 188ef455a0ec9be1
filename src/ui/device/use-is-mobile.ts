import { useMediaQuery } from './media-query'

/** Sheets become centred panels from here on; the same line as the styles' "md". */
const PHONE_QUERY = '(max-width: 767.98px)'

/** True on a phone-width screen. */
export function useIsMobile(): boolean {
  return useMediaQuery(PHONE_QUERY)
}

import { useEffect } from 'react'
import { errorReporter } from '@/shared/reporting'

/** Tells the developer what a card could not read. */
export function useFailureReport(action: string, error: Error | null): void {
  useEffect(() => {
    if (error) errorReporter.captureError(error, { module: 'Dashboard', action })
  }, [action, error])
}

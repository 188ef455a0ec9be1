/*
 * Wraps a settings page around the current business's record and calls `children` only when there
 * is a record to hand over. Placeholder and failed reads go through Loaded, while the error panel
 * built here covers a read that succeeded with null; both show the same title.
 */
import type { ReactNode } from 'react'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { BusinessSettings } from '@/shared/lib/api/openapi/records/business'
import { Loaded } from '@/shell/page/Loaded'
import { type TourSurfaceId, useTourSurface } from '@/shell/tours/tour-signals'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { useBusinessSettingsQuery } from './business-settings.query'

interface LoadedBusinessSettingsProps {
  tourSurface: TourSurfaceId
  placeholder: ReactNode
  loadError: string
  children: (settings: BusinessSettings) => ReactNode
}

/** A page that is about the business's record. An answer without one is a failure like any other. */
export function LoadedBusinessSettings({ tourSurface, placeholder, loadError, children }: LoadedBusinessSettingsProps) {
  const record = useBusinessSettingsQuery({ businessId: useBusinessId() })
  // A null record counts as not ready, so the tour isn't told of a page that shows only an error.
  useTourSurface(tourSurface, Boolean(record.data))
  const missing = (
    <ConnectionErrorState size="page" title={loadError} isRetrying={record.isFetching} onRetry={record.refetch} />
  )
  return (
    <Loaded query={record} size="page" placeholder={placeholder} failure={{ title: loadError }}>
      {(settings) => (settings ? children(settings) : missing)}
    </Loaded>
  )
}

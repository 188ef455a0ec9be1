import { useQuery } from '@tanstack/react-query'
import { createContext, type ReactNode, useContext, useMemo } from 'react'
import { quietly } from '../error-toasts'
import { bookingSettingsApi } from '../operations'
import { shouldRetryQuery } from '../query-client'
import { bookingSettingsQueryKeys } from '../query-keys'
import type { Read } from '../read-state'
import { useHasPermission } from '../workspace/PermissionsContext'
import { PERMISSIONS } from '../workspace/permission-catalogue'
import { useBusinessQueryEnabled } from '../workspace/WorkspaceContext'
import { useWorkspaceStore } from '../workspace.store'
import { type BookingSettingsView, toBookingSettingsView, unwrapBookingRecord } from './booking-settings'

/** The booking record of the current business, for members who may read it. */
function useBookingSettingsQuery({ refetchOnMount }: { refetchOnMount: true | 'always' }) {
  const businessId = useWorkspaceStore((store) => store.currentBusinessId) ?? ''
  const enabled = useHasPermission(PERMISSIONS.BUSINESS_SETTINGS_READ)
  const isEnabled = useBusinessQueryEnabled({ businessId, enabled })
  const { data, error, isPending, isError, isPaused, refetch } = useQuery({
    queryKey: bookingSettingsQueryKeys.detail(businessId),
    queryFn: async ({ signal }) => {
      // Every page reads them in passing; those that are about them show the error.
      const record = unwrapBookingRecord(await bookingSettingsApi.getBusinessBooking({ businessId }, quietly(signal)))
      if (!record) throw new Error('Invalid booking settings response')
      return record
    },
    enabled: isEnabled,
    retry: (failureCount, error) => shouldRetryQuery(failureCount, error, 1),
    // The whole app shares this one read, so opening a page doesn't repeat it. Coming back to the app does.
    refetchOnWindowFocus: true,
    refetchOnMount,
  })
  const view = useMemo(() => (isEnabled && data ? toBookingSettingsView(data) : undefined), [isEnabled, data])
  return useMemo(
    () => ({ data: view, error, isPending, isError, isPaused, isEnabled, refetch }),
    [view, error, isPending, isError, isPaused, isEnabled, refetch],
  )
}

/** For a page that is about the record: it opens on the record as it is now. */
export const useFreshBookingSettings = (): Read<BookingSettingsView> =>
  useBookingSettingsQuery({ refetchOnMount: 'always' })

export interface BookingSettingsContextValue {
  /** Null until the record of the current business is there, and for members who may not read it. */
  settings: BookingSettingsView | null
  isLoading: boolean
  canEditSettings: boolean
}

const BookingSettingsContext = createContext<BookingSettingsContextValue | null>(null)

export function BookingSettingsProvider({ children }: { children: ReactNode }) {
  const canEditSettings = useHasPermission(PERMISSIONS.BUSINESS_SETTINGS_UPDATE)
  const read = useBookingSettingsQuery({ refetchOnMount: true })
  const value = useMemo(
    () => ({ settings: read.data ?? null, isLoading: read.isEnabled && read.isPending, canEditSettings }),
    [read, canEditSettings],
  )
  return <BookingSettingsContext value={value}>{children}</BookingSettingsContext>
}

export function useBookingSettings(): BookingSettingsContextValue {
  const value = useContext(BookingSettingsContext)
  if (!value) throw new Error('useBookingSettings must be used within BookingSettingsProvider')
  return value
}

import { useQuery } from '@tanstack/react-query'
import { createContext, type ReactNode, useContext, useMemo } from 'react'
import { bookingSettingsApi } from '../operations'
import { shouldRetryQuery } from '../query-client'
import { requireBusinessId } from '../query-helpers'
import { bookingSettingsQueryKeys } from '../query-keys'
import type { Read } from '../read-state'
import { useHasPermission } from '../workspace/PermissionsContext'
import { PERMISSIONS } from '../workspace/permission-catalogue'
import { useBusinessQueryEnabled } from '../workspace/WorkspaceContext'
import { useWorkspaceStore } from '../workspace.store'
import { type BookingSettingsView, toBookingSettingsView, unwrapBookingRecord } from './booking-settings'

function useBookingSettingsQuery(businessId: string | null, isEnabled: boolean) {
  return useQuery({
    queryKey: bookingSettingsQueryKeys.detail(businessId),
    queryFn: async ({ signal }) => {
      const id = requireBusinessId(businessId)
      // Every page reads them in passing; those that are about them show the error.
      const request = { signal, skipErrorToast: true }
      const record = unwrapBookingRecord(await bookingSettingsApi.getBusinessBooking({ businessId: id }, request))
      if (!record) throw new Error('Invalid booking settings response')
      return record
    },
    enabled: isEnabled,
    retry: (failureCount, error) => shouldRetryQuery(failureCount, error, 1),
  })
}

export interface BookingSettingsContextValue {
  /** Null until the record of the current business is there, and for members who may not read it. */
  settings: BookingSettingsView | null
  /** For the pages that are about the record. */
  read: Read<BookingSettingsView>
  isLoading: boolean
  error: Error | null
  canReadSettings: boolean
  canEditSettings: boolean
  refreshSettings: () => Promise<void>
}

const BookingSettingsContext = createContext<BookingSettingsContextValue | null>(null)

export function BookingSettingsProvider({ children }: { children: ReactNode }) {
  const businessId = useWorkspaceStore((store) => store.currentBusinessId)
  const canReadSettings = useHasPermission(PERMISSIONS.BUSINESS_SETTINGS_READ)
  const canEditSettings = useHasPermission(PERMISSIONS.BUSINESS_SETTINGS_UPDATE)
  const isEnabled = useBusinessQueryEnabled({ businessId, enabled: canReadSettings })
  const { data, error, isPending, isError, isPaused, refetch } = useBookingSettingsQuery(businessId, isEnabled)
  const view = useMemo(() => (isEnabled && data ? toBookingSettingsView(data) : undefined), [isEnabled, data])
  const value = useMemo(
    () => ({
      settings: view ?? null,
      read: { data: view, error, isError, isPaused, isEnabled, refetch },
      isLoading: isEnabled && isPending,
      error: isEnabled ? error : null,
      canReadSettings,
      canEditSettings,
      refreshSettings: async () => {
        if (isEnabled) await refetch()
      },
    }),
    [isEnabled, view, isPending, isError, isPaused, error, canReadSettings, canEditSettings, refetch],
  )
  return <BookingSettingsContext value={value}>{children}</BookingSettingsContext>
}

export function useBookingSettings(): BookingSettingsContextValue {
  const value = useContext(BookingSettingsContext)
  if (!value) throw new Error('useBookingSettings must be used within BookingSettingsProvider')
  return value
}

/*
 * Reads the permission codes of the current business and shares them through a context. The
 * provider takes the sign-in from useAuth and the business from the workspace store, runs the
 * gated query and folds its result into one memoized value. usePermissions hands out that value
 * and throws without a provider; useHasPermission asks it for a single code.
 */
import { useQuery } from '@tanstack/react-query'
import { createContext, type ReactNode, useContext, useMemo } from 'react'
import { useAuth } from '../account/AuthContext'
import { usePageReturn } from '../page-return'
import { businessPermissionsQuery } from '../shared-queries'
import { useConnectivity } from '../use-connectivity'
import { useWorkspaceStore } from '../workspace.store'
import { useBusinessQueryEnabled } from './WorkspaceContext'

interface BusinessPermissionsGate {
  businessId: string
  enabled?: boolean
}

/** The codes that the signed-in member holds in a business. */
export function useBusinessPermissionsQuery({ businessId, enabled }: BusinessPermissionsGate) {
  return useQuery({
    ...businessPermissionsQuery(businessId),
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
  })
}

export interface PermissionsContextValue {
  permissions: string[]
  /** Without a loaded set, every code is refused. */
  hasPermission: (code: string) => boolean
  isLoading: boolean
  error: Error | null
  refresh: () => Promise<void>
}

const PermissionsContext = createContext<PermissionsContextValue | null>(null)

export function PermissionsProvider({ children }: { children: ReactNode }) {
  const { isAuthenticated } = useAuth()
  const { isDegradedConnectivity } = useConnectivity()
  const businessId = useWorkspaceStore((store) => store.currentBusinessId) ?? ''
  const isInScope = isAuthenticated && Boolean(businessId)
  const { data, error, isPending, refetch } = useBusinessPermissionsQuery({ businessId })
  usePageReturn(() => {
    // In TanStack Query `refetch` runs even when `enabled` is false, so the scope has to be
    // checked here as well.
    if (isInScope && !isDegradedConnectivity) void refetch()
  })

  // A disabled query that has no data stays pending, so without `isInScope` a signed-out user
  // would seem to load forever.
  const isLoading = isInScope && isPending
  // A refresh that fails for want of a connection leaves the loaded set in force.
  const shownError = isDegradedConnectivity && data ? null : error
  const value = useMemo(
    () => ({
      permissions: data ?? [],
      hasPermission: (code: string) => data?.includes(code) ?? false,
      isLoading,
      error: shownError,
      // Out of scope it resolves without a request. A failed `refetch` doesn't reject by default,
      // so callers learn of it from `error`.
      refresh: async () => {
        if (isInScope) await refetch()
      },
    }),
    [data, isLoading, shownError, isInScope, refetch],
  )
  return <PermissionsContext value={value}>{children}</PermissionsContext>
}

export function usePermissions(): PermissionsContextValue {
  const value = useContext(PermissionsContext)
  if (!value) throw new Error('usePermissions must be used within a PermissionsProvider')
  return value
}

export const useHasPermission = (code: string): boolean => usePermissions().hasPermission(code)

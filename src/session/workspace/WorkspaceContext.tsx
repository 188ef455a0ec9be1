/*
 * Keeps the chosen business in step with the list that the service gives, and shares both. The
 * store holds the id and the query holds the list; WorkspaceProvider derives a status from them
 * and the sign-in, while useValidSelection writes a corrected id back into the store. Outside the
 * provider, useWorkspace falls back to the store alone.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { createContext, type ReactNode, useContext, useEffect, useMemo } from 'react'
import type { BusinessSummary } from '@/shared/lib/api/openapi/records/business'
import { useAuth } from '../account/AuthContext'
import { usePageReturn } from '../page-return'
import { isBusinessQueryEnabled, isUnreadable } from '../query-helpers'
import { addToBusinessList, businessesQuery } from '../shared-queries'
import { useConnectivity } from '../use-connectivity'
import { useWorkspaceStore } from '../workspace.store'
import { chooseBusinessId, getWorkspaceStatus, type WorkspaceStatus } from './workspace-selection'

export interface WorkspaceState {
  currentBusinessId: string | null
  /** The current business as the list tells of it. */
  businessMeta: BusinessSummary | null
  /** Empty until it was read; `status` tells whether it was. */
  businessList: BusinessSummary[]
  status: WorkspaceStatus
  /** A business that was just created or joined joins the list by this. */
  selectBusiness: (business: BusinessSummary) => void
  refreshWorkspace: () => Promise<void>
}

const WorkspaceContext = createContext<WorkspaceState | null>(null)

/** Keeps the choice in step with what the user may open. While nobody knows that, it stays as it is. */
function useValidSelection(businesses: BusinessSummary[] | undefined): void {
  const { isLoading, isAuthenticated, hasBootstrapConnectionIssue } = useAuth()
  const currentId = useWorkspaceStore((store) => store.currentBusinessId)
  useEffect(() => {
    // Signed in, the choice can be judged once the list is there; signed out, once the sign-in has
    // settled without a connection issue. Acting earlier would clear a good choice merely because
    // the line was down.
    const isKnown = !isLoading && (isAuthenticated ? businesses !== undefined : !hasBootstrapConnectionIssue)
    if (!isKnown) return
    // Signed out, the list counts as empty, so the result is null and the choice is cleared.
    // Signed in with only `a` in the list, a current `c` becomes `a`.
    const validId = chooseBusinessId((isAuthenticated && businesses) || [], currentId)
    // Writing to the store changes `currentId` and runs the effect again; the second run finds the
    // same id and ends here.
    if (validId === currentId) return
    const { selectBusinessId, clearBusinessSelection } = useWorkspaceStore.getState()
    if (validId) selectBusinessId(validId)
    else clearBusinessSelection()
  }, [isLoading, isAuthenticated, hasBootstrapConnectionIssue, businesses, currentId])
}

export function WorkspaceProvider({ children }: { children: ReactNode }) {
  const cache = useQueryClient()
  const { isLoading, isAuthenticated, canAccessApp } = useAuth()
  const { isDegradedConnectivity } = useConnectivity()
  const list = useQuery({ ...businessesQuery, enabled: canAccessApp })
  const { data: businesses, refetch } = list
  const currentBusinessId = useWorkspaceStore((store) => store.currentBusinessId)
  useValidSelection(businesses)
  usePageReturn(() => {
    // `refetch` passes over the query's `enabled`, so access is asked for again.
    if (canAccessApp && !isDegradedConnectivity) void refetch()
  })

  const status = getWorkspaceStatus({
    isAuthLoading: isLoading,
    isAuthenticated,
    businesses,
    isListUnreadable: isUnreadable(list),
    currentId: currentBusinessId,
  })
  const state = useMemo(
    () => ({
      currentBusinessId,
      businessMeta: businesses?.find(({ id }) => id === currentBusinessId) ?? null,
      businessList: businesses ?? [],
      status,
      selectBusiness: (business: BusinessSummary) => {
        // The list comes first: were the id selected before the list has it, useValidSelection
        // could take it for a business that is gone and drop it.
        addToBusinessList(cache, business)
        useWorkspaceStore.getState().selectBusinessId(business.id)
      },
      refreshWorkspace: async () => {
        await refetch()
      },
    }),
    [currentBusinessId, businesses, status, cache, refetch],
  )
  return <WorkspaceContext value={state}>{children}</WorkspaceContext>
}

/** For what may stand outside of the provider: the choice without the list. */
const withoutProvider: WorkspaceState = {
  // A getter, because this object is built once while the choice changes. It reads the store
  // without subscribing, so a change alone re-renders nobody who reads it here.
  get currentBusinessId() {
    return useWorkspaceStore.getState().currentBusinessId
  },
  businessMeta: null,
  businessList: [],
  status: 'idle',
  selectBusiness: ({ id }) => useWorkspaceStore.getState().selectBusinessId(id),
  refreshWorkspace: async () => {},
}

export function useWorkspace(): WorkspaceState {
  return useContext(WorkspaceContext) ?? withoutProvider
}

/** `isBusinessQueryEnabled` for the signed-in user. */
export function useBusinessQueryEnabled(gate: { businessId: string; enabled?: boolean }): boolean {
  const { isAuthenticated } = useAuth()
  return isBusinessQueryEnabled({ ...gate, isAuthenticated })
}

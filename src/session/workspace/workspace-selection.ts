import type { BusinessSummary } from '@/shared/lib/api/openapi/records/business'

/** `failed`: the list of businesses could not be read, which is not the same as having none. */
export type WorkspaceStatus = 'loading' | 'failed' | 'idle' | 'empty' | 'resolved' | 'needs_selection'

/** The business that stays or becomes the current one. Among several, only the user chooses. */
export function chooseBusinessId(businesses: Pick<BusinessSummary, 'id'>[], currentId: string | null): string | null {
  if (currentId && businesses.some(({ id }) => id === currentId)) return currentId
  const [first, ...others] = businesses
  return first && others.length === 0 ? first.id : null
}

export function getWorkspaceStatus(workspace: {
  isAuthLoading: boolean
  isAuthenticated: boolean
  /** Absent until it was read. */
  businesses: Pick<BusinessSummary, 'id'>[] | undefined
  isListUnreadable: boolean
  currentId: string | null
}): WorkspaceStatus {
  const { isAuthLoading, isAuthenticated, businesses, isListUnreadable, currentId } = workspace
  if (isAuthLoading) return 'loading'
  if (!isAuthenticated) return 'idle'
  if (!businesses) return isListUnreadable ? 'failed' : 'loading'
  if (businesses.length === 0) return 'empty'
  return businesses.some(({ id }) => id === currentId) ? 'resolved' : 'needs_selection'
}

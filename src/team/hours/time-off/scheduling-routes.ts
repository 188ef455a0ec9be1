/*
 * Builds the addresses of the blocked-time form and decides where its visitors go next. The paths
 * to the form carry returnTo in their query; resolveBlockedTimeReturnPath prefers that address
 * once it is sanitized and otherwise picks a page by form mode, member and rights. The old list
 * address is resolved separately, by tab, branch and rights. Everything here is computed from the
 * arguments, without shared state.
 */
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import { sanitizeReturnPath } from '@/shell/places/auth-paths'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { PERSONNEL_PATH, personnelSchedulePath } from '../../member/personnel-detail-paths'

/** Whose time is closed: a member's, or that of a branch or the whole business. */
export type BlockedTimeFormMode = 'personal' | 'location'

type Given = string | null | undefined

/** Branches are switched off: these addresses end on the not-found page. */
const branchPath = (locationId?: Given): string =>
  locationId ? `/locations/${encodeURIComponent(locationId)}/holidays` : '/locations'

/**
 * Without a member the result is empty, not the whole list; blocks that name no member never
 * match.
 */
export const filterBlockedTimesByPersonnel = (blocks: readonly BlockedTime[], personnelId: Given): BlockedTime[] =>
  personnelId ? blocks.filter((block) => block.personnelId === personnelId) : []

export const toBlockedTimeFormMode = (scope: Given): BlockedTimeFormMode =>
  scope === 'location' ? 'location' : 'personal'

/**
 * URLSearchParams encodes returnTo, so its own query stays inside the one value:
 * "/dashboard?from=hours" becomes "returnTo=%2Fdashboard%3Ffrom%3Dhours".
 */
export const blockedTimeEditPath = (id: string, returnTo: string): string =>
  `/blocked-times/${encodeURIComponent(id)}/edit?${new URLSearchParams({ returnTo })}`

export const personalBlockedTimeCreatePath = (personnelId: string, returnTo: string): string =>
  `/blocked-times/create?${new URLSearchParams({ scope: 'personal', personnelId, returnTo })}`

interface FormOrigin {
  returnTo?: Given
  formMode: BlockedTimeFormMode
  locationId?: Given
  targetPersonnelId?: Given
  selfPersonnelId?: Given
  canManageStaffBlocks: boolean
}

/** Where the form of a blocked time leads after saving or cancelling. */
export function resolveBlockedTimeReturnPath(origin: FormOrigin): string {
  const { targetPersonnelId: target, selfPersonnelId: self, canManageStaffBlocks } = origin
  const named = sanitizeReturnPath(origin.returnTo)
  if (named) return named
  if (origin.formMode === 'location') return branchPath(origin.locationId)
  // Only a manager who edited somebody else goes to that member's schedule; with target and self
  // both "me", the next line leads to her own.
  if (canManageStaffBlocks && target && self && target !== self) return personnelSchedulePath(target)
  if (self) return SETTINGS_PATHS.mySchedule
  return canManageStaffBlocks ? PERSONNEL_PATH : branchPath()
}

interface OldAddress {
  tab?: Given
  locationId?: Given
  hasPersonnelRecord: boolean
  canManageStaffSchedule: boolean
  canManageLocationBlocks: boolean
}

/** Where the old address of all blocked times leads. */
export function resolveBlockedTimesRedirect({ tab, locationId, ...user }: OldAddress): string {
  const hasPersonalSide = user.hasPersonnelRecord || user.canManageStaffSchedule
  // A known tab decides by itself, even against a locationId. Otherwise a locationId means the
  // branch side, and without one the personal side wins if the user has any.
  const isPersonal = tab === 'personal' || (tab !== 'location' && !locationId && hasPersonalSide)
  if (!isPersonal) return branchPath(locationId)
  if (user.hasPersonnelRecord) return SETTINGS_PATHS.mySchedule
  if (user.canManageStaffSchedule) return PERSONNEL_PATH
  // Reached only with the tab "personal", by someone who has neither a personnel record nor the
  // right to manage staff schedules.
  return user.canManageLocationBlocks ? branchPath() : SETTINGS_PATHS.root
}

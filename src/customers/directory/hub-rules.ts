/*
 * Decides what the hub offers, apart from any drawing. The two builders pick from fixed links by
 * asking the `can` function they are given, so a test can pass a plain list of rights. The other
 * two functions turn a list's meta into the state of the maintenance tile.
 */
import { PERMISSIONS, type PermissionCode } from '@/session/workspace/permission-catalogue'
import { isFeatureFlagEnabled } from '@/shared/feature-flags'
import type { ListMeta } from '@/shared/lib/api/pagination-meta'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import type { AnyTextKey } from '@/texts'
import { CUSTOMER_PATHS } from '../customer-paths'

/**
 * Serves the hub page both as the query's limit and as the cut on the rows drawn.
 */
export const RECENT_CUSTOMERS_LIMIT = 5

/** How many there are; null if the answer doesn't say, which is not the same as none. */
export const readListTotal = (meta: Partial<ListMeta> | null | undefined): number | null =>
  [meta?.totalItems, meta?.total].find((total) => typeof total === 'number') ?? null

export type MaintenanceTileState = 'loading' | 'unknown' | 'due' | 'none'

export function getMaintenanceTileState(count: {
  isLoading: boolean
  isSuccess: boolean
  total: number | null
}): MaintenanceTileState {
  // Comes first because a running read has not succeeded either, and would otherwise show as
  // unknown.
  if (count.isLoading) return 'loading'
  // Zero passes this check and ends as `none`; a missing total must not, since that would claim
  // that nothing is due.
  if (!count.isSuccess || count.total === null) return 'unknown'
  return count.total > 0 ? 'due' : 'none'
}

type Can = (code: PermissionCode) => boolean

/**
 * Title and hint are text keys, translated only when a row is drawn.
 */
interface HubLink<Id> {
  id: Id
  title: AnyTextKey
  hint?: AnyTextKey
  path: string
}

export type ToolTile = HubLink<'maintenance' | 'bulk-sms' | 'feedback'>
export type ShortcutItem = HubLink<'reports' | 'auto-messages'>

const MAINTENANCE: ToolTile = { id: 'maintenance', title: 'customers:retention.maintenance', path: '/maintenance/due' }
const BULK_SMS: ToolTile = {
  id: 'bulk-sms',
  title: 'customers:retention.bulkSms',
  hint: 'customers:hub.bulkSmsHint',
  path: CUSTOMER_PATHS.campaigns,
}
const FEEDBACK: ToolTile = {
  id: 'feedback',
  title: 'customers:retention.feedback',
  hint: 'customers:hub.feedbackHint',
  path: CUSTOMER_PATHS.feedback,
}
/**
 * Stands in the same place as `FEEDBACK`, for a user who may manage feedback but not view it.
 */
const FEEDBACK_SETTINGS: ToolTile = {
  id: 'feedback',
  title: 'feedback:settings.title',
  hint: 'customers:hub.feedbackSettingsHint',
  path: SETTINGS_PATHS.feedback,
}
const REPORTS: ShortcutItem = { id: 'reports', title: 'customers:list.reportsCta.title', path: '/reports/customers' }
const AUTO_MESSAGES: ShortcutItem = {
  id: 'auto-messages',
  title: 'customers:retention.autoMessages',
  path: '/settings/notifications',
}

/**
 * Each entry is a tile or false, and the filter drops the false ones without changing the order.
 * With `feedback.manage` alone, the list is false, false, `FEEDBACK_SETTINGS`, so one tile is
 * left.
 */
export function buildToolTiles(can: Can): ToolTile[] {
  return [
    can(PERMISSIONS.APPOINTMENT_READ) && MAINTENANCE,
    can(PERMISSIONS.SMS_VIEW) && isFeatureFlagEnabled('SMS_BULK_CAMPAIGNS') && BULK_SMS,
    can(PERMISSIONS.FEEDBACK_VIEW) ? FEEDBACK : can(PERMISSIONS.FEEDBACK_MANAGE) && FEEDBACK_SETTINGS,
  ].filter((tile) => tile !== false)
}

/**
 * The campaign flag plays no part here: with `sms.view` and the flag off, the bulk tile goes but
 * the auto-messages link stays.
 */
export function buildShortcutItems(can: Can): ShortcutItem[] {
  return [can(PERMISSIONS.REPORTS_VIEW) && REPORTS, can(PERMISSIONS.SMS_VIEW) && AUTO_MESSAGES].filter(
    (item) => item !== false,
  )
}

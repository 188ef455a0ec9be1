/*
 * Checks which links a set of rights opens, and how a count becomes a tile state.
 */
import { expect, test } from 'vitest'
import { buildShortcutItems, buildToolTiles, getMaintenanceTileState, readListTotal } from './hub-rules'

// The paths are compared in display order, tools first. In the last row `feedback.view` wins over
// `feedback.manage`, so the settings link is absent.
test.each([
  [[], []],
  [['sms.view'], ['/customers/sms-campaigns', '/settings/notifications']],
  [['feedback.manage'], ['/customers/feedback/settings']],
  [
    ['reports.view', 'feedback.manage', 'feedback.view', 'appointment.read'],
    ['/maintenance/due', '/customers/feedback', '/reports/customers'],
  ],
])('with the rights %j the hub leads to %j', (rights: string[], paths) => {
  const can = (code: string) => rights.includes(code)
  expect([...buildToolTiles(can), ...buildShortcutItems(can)].map(({ path }) => path)).toEqual(paths)
})

// `totalItems` goes before `total`, and a read that failed stays unknown even with a 0 at hand.
test.each([
  [{ totalItems: 12, total: 0 }, true, 'due'],
  [{ total: 0 }, true, 'none'],
  [{}, true, 'unknown'],
  [{ total: 0 }, false, 'unknown'],
])('a count of %j (read: %s) is %s', (meta, isSuccess, state) => {
  expect(getMaintenanceTileState({ isLoading: false, isSuccess, total: readListTotal(meta) })).toBe(state)
})

/*
 * Checks the two decisions about where a blocked-time address leads: back from the form, and on
 * from the old list address. Each row changes only what matters to it in a usual case and names
 * the path expected.
 */
import { expect, test } from 'vitest'
import { resolveBlockedTimeReturnPath, resolveBlockedTimesRedirect } from './scheduling-routes'

test.each([
  [{ returnTo: '/dashboard?from=hours' }, '/dashboard?from=hours'],
  [{ returnTo: '//evil.example' }, '/settings/my-schedule'],
  [{ returnTo: '/\\evil.example' }, '/settings/my-schedule'],
  [{ targetPersonnelId: 'mina' }, '/personnel/mina/schedule'],
  [{ targetPersonnelId: 'mina', canManageStaffBlocks: false }, '/settings/my-schedule'],
  [{ selfPersonnelId: undefined }, '/personnel'],
  [{ formMode: 'location' as const, locationId: 'north' }, '/locations/north/holidays'],
])('the form leads back: %o', (origin, path) => {
  // The usual person edits her own time, so a refused returnTo falls through to her own schedule.
  // Browsers read a backslash like a slash, so both refused addresses would leave the site.
  const usual = {
    formMode: 'personal',
    targetPersonnelId: 'me',
    selfPersonnelId: 'me',
    canManageStaffBlocks: true,
  } as const
  // The row is spread last, so an explicit undefined also counts: it takes away selfPersonnelId,
  // and the manager lands on the personnel list.
  expect(resolveBlockedTimeReturnPath({ ...usual, ...origin })).toBe(path)
})

test.each([
  [{ tab: 'unknown' }, '/settings/my-schedule'],
  [{ hasPersonnelRecord: false }, '/personnel'],
  [{ tab: 'location' }, '/locations'],
  [{ locationId: 'north' }, '/locations/north/holidays'],
  [{ tab: 'personal', locationId: 'north' }, '/settings/my-schedule'],
  [{ hasPersonnelRecord: false, canManageStaffSchedule: false }, '/locations'],
  [{ tab: 'personal', hasPersonnelRecord: false, canManageStaffSchedule: false }, '/settings'],
])('the old address leads on: %o', (address, path) => {
  // With these defaults an unknown tab is treated like none and leads to the member's own
  // schedule.
  const usual = { hasPersonnelRecord: true, canManageStaffSchedule: true, canManageLocationBlocks: false }
  expect(resolveBlockedTimesRedirect({ ...usual, ...address })).toBe(path)
})

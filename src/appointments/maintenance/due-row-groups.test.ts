/*
 * Checks how due rows are split into groups, which headings they get and that empty groups vanish.
 */
import { expect, test } from 'vitest'
import type { MaintenanceDueRow } from '@/shared/lib/api/openapi/records/services'
import { groupMaintenanceDueRows } from './due-row-groups'

/**
 * The customer's id doubles as the name, and rows differ just in id and booking.
 */
const row = (customerId: string, hasFutureMaintenanceAppointment = false): MaintenanceDueRow => ({
  customerId,
  customerName: customerId,
  serviceId: 'refill',
  maintenanceServiceName: 'ترمیم',
  daysOverdue: 3,
  hasFutureMaintenanceAppointment,
})
/**
 * Flattens each group to id, label and joined customer ids, so order shows in one string.
 */
const group = (rows: MaintenanceDueRow[], includeBooked: boolean) =>
  groupMaintenanceDueRows(rows, includeBooked, (id) => `label of ${id}`).map(({ id, label, items }) => [
    id,
    label,
    items.map(({ customerId }) => customerId).join(),
  ])

test('booked rows stand under a heading of their own, and only when they were asked for', () => {
  const rows = [row('a', true), row('b'), row('c', true), row('d')]
  expect(group(rows, true)).toEqual([
    ['due', 'label of due', 'b,d'],
    ['booked', 'label of booked', 'a,c'],
  ])
  // Without booked rows asked for, the single group has no label.
  expect(group([row('b'), row('d')], false)).toEqual([['due', undefined, 'b,d']])
  expect(group([row('a', true)], true)).toEqual([['booked', 'label of booked', 'a']])
  expect(group([], false)).toEqual([])
})

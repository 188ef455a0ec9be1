/*
 * Pins down how a flat list of services becomes labelled groups of rows: their order, the fallback
 * labels and the text of each subtitle.
 */
import { expect, test } from 'vitest'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { groupServicesByCategory } from './assignable-services'

const named = (id: string) => ({ id, name: id })
const service = (id: string, more: Partial<Service> = {}): Service => ({ ...named(id), price: 0, duration: 0, ...more })

test('services stand under their categories, each before its follow-ups', () => {
  // The follow-up arrives twice, nested under 'nails' and as an entry of its own, yet must appear
  // in one row only.
  const refill = {
    ...named('refill'),
    baseServiceId: 'nails',
    duration: 45,
    price: 6000,
    intervalDays: 21,
    isActive: false,
  }
  const groups = groupServicesByCategory([
    service('loose'),
    service('nails', { category: { id: 'n', label: 'ناخن' }, maintenanceServices: [refill] }),
    service('refill', { isMaintenanceService: true }),
    service('orphan', { category: { id: 'gone' } }),
    service('polish', { category: { id: 'n', name: 'ناخن' } }),
  ])
  // The uncategorized group comes last although its label would sort first by alphabet.
  expect(groups.map(({ label, items }) => [label, ...items.map(({ id }) => id)])).toEqual([
    ['دسته‌بندی حذف‌شده', 'orphan'],
    ['ناخن', 'nails', 'refill', 'polish'],
    ['بدون دسته‌بندی', 'loose'],
  ])
  // Non-breaking spaces are made plain before comparing. The price of 6000 reads as 600 in the
  // subtitle.
  expect(groups[1]?.items.map(({ subtitle, isActive }) => [subtitle.replaceAll('\u00a0', ' '), isActive])).toEqual([
    ['− · −', true],
    ['ترمیم · ۴۵ دقیقه · ۶۰۰ تومان · هر ۲۱ روز', false],
    ['− · −', true],
  ])
})

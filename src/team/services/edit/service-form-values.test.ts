/*
 * Pins down the rules between a service's form values and what is sent to the server: which values
 * are refused, which fields a save carries, and how a change of staff is worded. Most cases start
 * from one follow-up service and a team of two, where sara holds the service and mina doesn't.
 * Changes are built with toServiceChanges and fed back through toRecordValues, so both directions
 * are held to the same rules.
 */
import { expect, test } from 'vitest'
import {
  checkFormValues,
  type ServiceFormValues,
  toFormValues,
  toRecordValues,
  toServiceChanges,
} from './service-form-values'

const service = { name: 'ترمیم', duration: 25, price: 1_500_000, baseServiceId: 'cut', intervalDays: 21 }
const values = toFormValues(service)

// The first row has no problem and marks the edges: 240 minutes is still allowed, a price of 0
// too, and Persian digits count as numbers.
test.each<[Partial<ServiceFormValues>, string?]>([
  [{ duration: '240', price: '0', intervalDays: '۲۱' }],
  [{ name: '  ' }, 'nameRequired'],
  [{ duration: '' }, 'durationRequired'],
  [{ duration: '0' }, 'durationPositive'],
  [{ duration: '241' }, 'durationMax'],
  [{ price: '' }, 'priceRequired'],
  [{ price: '-1' }, 'pricePositive'],
  [{ baseServiceId: '' }, 'baseServiceRequired'],
  [{ intervalDays: ' ' }, 'intervalDaysRequired'],
  [{ intervalDays: '0' }, 'intervalDaysPositive'],
  [{ intervalDays: '-' }, 'intervalDaysPositive'],
  [{ staffMode: 'specific' }, 'staffRequired'],
])('a new follow-up with %j: %s', (changes, problem) => {
  // Fields in order yield false, so filtering leaves the problems alone. Comparing the whole list
  // also proves that one bad value raises no second problem.
  const problems = Object.values(checkFormValues({ ...values, ...changes }, true)).filter(Boolean)
  expect(problems).toEqual(problem ? [problem] : [])
})

const member = (id: string, ...held: string[]) => ({ id, assignedServices: held.map((id) => ({ id, name: id })) })
/**
 * The price is no whole number of toman: 1,234,567 rials show as 123457. An unchanged price must
 * stay out of the changes, or saving would round it.
 */
const record = {
  service: { ...service, id: 'refill', price: 1_234_567 },
  categoryId: 'nails',
  team: [member('sara', 'refill', 'cut'), member('mina')],
}
const only = (...assignedStaffIds: string[]) => ({ staffMode: 'specific' as const, assignedStaffIds })

test.each<[Partial<ServiceFormValues>, object]>([
  [{}, {}],
  [{ price: '123456' }, { price: 1_234_560 }],
  [
    { description: '', categoryId: '' },
    { description: '', categoryId: null },
  ],
  [{ intervalDays: '30' }, { intervalDays: 30 }],
  [only('mina'), { staff: { sara: false, mina: true } }],
  [{ staffMode: 'all', assignedStaffIds: [] }, { staff: { mina: true } }],
])('of a stored service, %j is sent as %j', (changes, sent) => {
  const opened = toRecordValues(record)
  expect(opened).toMatchObject({ price: '123457', ...only('sara') })
  const underWay = toServiceChanges({ ...opened, ...changes }, changes, record)
  expect(underWay).toEqual(sent)
  // Opened again while that is still on its way, the form shows the same.
  expect(toRecordValues(record, underWay)).toEqual({ ...opened, ...changes })
})

// A null sent earlier means everybody, so it counts as a gain for mina too, and choosing sara
// alone has to name mina as false.
test.each([
  [record, { mina: true }, { mina: false }],
  [{ ...record, team: [member('sara', 'cut'), member('mina')] }, null, { sara: true, mina: false }],
])('whom an earlier change may still give the service is named again: %#', (seen, sentStaff, staff) => {
  expect(toServiceChanges({ ...values, ...only('sara') }, only('sara'), seen, [sentStaff])).toEqual({ staff })
})

// With isNew false the absent parent is accepted, while isFollowUp still demands the interval.
test('a follow-up that comes without its parent has an interval too', () => {
  const orphan = { ...values, baseServiceId: '', intervalDays: '30' }
  expect(toServiceChanges(orphan, { intervalDays: '30' }, record)).toEqual({ intervalDays: 30 })
  expect(checkFormValues({ ...orphan, intervalDays: '' }, false, true).intervalDays).toBe('intervalDaysRequired')
})

test('a service that nobody performs is offered to everybody, and handed to them by any save', () => {
  const forgotten = { ...record, service: { ...record.service, id: 'forgotten' } }
  const opened = toRecordValues(forgotten)
  expect(opened.staffMode).toBe('all')
  // Nothing was changed, yet staff is null, because no member holds this id.
  expect(toServiceChanges(opened, {}, forgotten)).toEqual({ staff: null })
  expect(toServiceChanges({ ...opened, ...only('mina') }, only('mina'), forgotten)).toEqual({ staff: { mina: true } })
})

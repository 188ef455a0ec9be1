/*
 * Checks the pure rules behind the service picker: what is bookable, what may share a visit, who
 * does it, and whether a chosen time survives a change of staff. The tables put the expected value
 * last in each row, and no store or rendering is involved.
 */
import { expect, test } from 'vitest'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import {
  buildServiceCartCatalog,
  findCartConflict,
  hasParentMaintenanceConflict,
  listCatalogServices,
} from './service-cart-catalog'
import { evaluateServiceEligibility, mapEligibleStaff } from './service-eligibility'
import { chooseStaff, isTimeKept } from './staff-choice'

/**
 * Has no maintenance flag, as it is meant to be nested under its service; cases that list it on
 * its own add the flag.
 */
const refill = { id: 'refill', name: 'ترمیم', baseServiceId: 'nails', isActive: true }
/**
 * Without `isActive`, which counts as offered: only an explicit false turns a service off.
 */
const nails: Service = { id: 'nails', name: 'کاشت', maintenanceServices: [refill] }
const colour: Service = { id: 'colour', name: 'رنگ' }

// In the first case the follow-up arrives twice, on its own and under its service, and ahead of
// both services; it must still come out once and at the end.
test.each<[string, Service[], string[]]>([
  [
    'follow-ups come last and once',
    [{ ...refill, isMaintenanceService: true }, nails, colour],
    ['nails', 'colour', 'refill'],
  ],
  ['nothing of a service that is off', [{ ...nails, isActive: false }, colour], ['colour']],
  [
    'no follow-up of a service that is off',
    [
      { ...nails, isActive: false },
      { ...refill, isMaintenanceService: true },
    ],
    [],
  ],
  ['a follow-up whose service is not listed', [{ ...refill, isMaintenanceService: true }], ['refill']],
  ['no follow-up that is off', [{ ...nails, maintenanceServices: [{ ...refill, isActive: false }] }], ['nails']],
])('what can be booked: %s', (_, services, expected) => {
  expect(listCatalogServices(services).map(({ id }) => id)).toEqual(expected)
})

// The catalogue is built from the nested form alone, so this also covers follow-ups that are not
// listed by themselves. A service already in the cart gives null, because pressing it again takes
// it out.
test('a service and its own follow-up never share a visit', () => {
  const catalog = buildServiceCartCatalog([nails, colour])
  expect(findCartConflict(['colour', 'nails'], 'refill', catalog)).toBe('maintenance-with-parent')
  expect(findCartConflict(['colour', 'refill'], 'nails', catalog)).toBe('parent-with-maintenance')
  expect(findCartConflict(['nails', 'refill'], 'nails', catalog)).toBeNull()
  expect(findCartConflict(['colour'], 'refill', catalog)).toBeNull()
  expect(hasParentMaintenanceConflict(['refill', 'nails'], catalog)).toBe(true)
  expect(hasParentMaintenanceConflict(['refill', 'colour'], catalog)).toBe(false)
})

/**
 * Does two of the services but not the colour, which makes colour the one without shared staff.
 */
const mina = { id: 'mina', assignedServices: [{ id: 'nails' }, { id: 'refill' }] }
/**
 * Nobody has an assignment here, so the mapping falls back to everybody doing everything.
 */
const idle = { id: 'sara', assignedServices: [] }
/**
 * Twenty ids, s0 to s19, the size at which the cart takes no more.
 */
const full = Array.from({ length: 20 }, (_, index) => `s${index}`)

// The later rows fix the order of the checks. Mina does none of s0 to s19, yet the full cart
// answers 'max-services' and not 'no-shared-staff'; with a conflict on top, the conflict wins.
test.each<[string, (typeof mina)[], string[], string, boolean, string]>([
  ['somebody does both', [mina], ['nails'], 'refill', false, 'none'],
  ['nobody does both', [mina], ['nails'], 'colour', false, 'no-shared-staff'],
  ['a salon that has not said who does what', [idle], ['nails'], 'colour', false, 'none'],
  ['the first service', [mina], [], 'colour', false, 'none'],
  ['a full cart', [mina], full, 'colour', false, 'max-services'],
  ['a service of the full cart', [mina], full, 's3', false, 'none'],
  ['a conflict before all else', [mina], full, 'colour', true, 'cart-conflict'],
])('whether a service can join: %s', (_, staff, selectedServiceIds, serviceId, hasCartConflict, reason) => {
  const eligibleStaffByServiceId = mapEligibleStaff(['nails', 'refill', 'colour', ...full], staff)
  const question = { serviceId, selectedServiceIds, eligibleStaffByServiceId, hasCartConflict }
  expect(evaluateServiceEligibility(question)).toMatchObject({ reason, selectable: reason === 'none' })
})

// An empty list of able members keeps the choice, so that it isn't lost while the staff are still
// unknown.
test.each<[string, string[], string | undefined, string | undefined]>([
  ['the only one who can', ['ali'], undefined, 'ali'],
  ['whoever is free', ['ali', 'sara'], undefined, undefined],
  ['a choice that still fits stays', ['ali', 'sara'], 'sara', 'sara'],
  ['a choice that no longer fits is given up', ['ali', 'sara'], 'mina', undefined],
  ['with nobody able nothing changes', [], 'mina', 'mina'],
])('who does the visit: %s', (_, ableIds, chosenId, expected) => {
  expect(chooseStaff({ ableIds, chosenId })).toBe(expected)
})

// The columns are the member before, the member after and those able to do the cart. From anyone
// to Mina the time holds if she is the sole one able, but with Sara able too it might have been
// Sara's.
test.each<[string, string | undefined, string | undefined, string[], boolean]>([
  ['of the salon, for the only one who can', undefined, 'mina', ['mina'], true],
  ['of the salon, for one of several', undefined, 'mina', ['mina', 'sara'], false],
  ['of a member, for whoever is free', 'mina', undefined, ['mina', 'sara'], true],
  ['of a member who can no longer do it', 'mina', undefined, ['ali', 'sara'], false],
  ['of a member, for another', 'mina', 'sara', ['sara'], false],
])('whether a chosen time holds: %s', (_, before, next, ableIds, expected) => {
  expect(isTimeKept(before, next, ableIds)).toBe(expected)
})

/*
 * Pins the exact addresses that the builders write, and what the parser makes of an address. Whole
 * strings are compared, so the order of the query's keys counts as well as their values.
 */
import { expect, test } from 'vitest'
import {
  buildAppointmentCreatePath,
  buildLegacyMaintenanceCreatePath,
  buildMaintenanceSuggestionBookingPath,
  buildServiceCreateReturnPath,
  parseAppointmentCreateParams,
} from './create-paths'

// The paths are built while the table is read, and each gives its test its name. Blank values drop
// out, an empty customerId gives way to customer, and follow-ups start at step 3. A prefill wins
// over the plain arguments: customer d replaces c, and its empty serviceIds leave no
// maintenanceServiceId.
test.each([
  [buildAppointmentCreatePath(), '/appointments/create'],
  [buildAppointmentCreatePath({ customerId: '  ' }), '/appointments/create'],
  [
    buildAppointmentCreatePath({ step: 3, date: '2026-03-10', customerId: ' c 1 ' }),
    '/appointments/create?customer=c+1&date=2026-03-10&step=3',
  ],
  [
    buildLegacyMaintenanceCreatePath(
      new URLSearchParams('maintainedServiceId=m&maintenanceServiceId=s&customerId=&customer=c'),
    ),
    '/appointments/create?customer=c&maintenanceServiceId=s&parentServiceId=m&step=3',
  ],
  [
    buildMaintenanceSuggestionBookingPath({ serviceId: 's', baseServiceId: 'm' }, 'c'),
    '/appointments/create?customer=c&maintenanceServiceId=s&parentServiceId=m&step=3',
  ],
  [
    buildMaintenanceSuggestionBookingPath(
      { serviceId: 's', baseServiceId: 'm', prefill: { customerId: 'd', serviceIds: [] } },
      'c',
    ),
    '/appointments/create?customer=d&parentServiceId=m&step=3',
  ],
  [
    buildServiceCreateReturnPath('/appointments/create?customer=c'),
    '/services/create?returnTo=%2Fappointments%2Fcreate%3Fcustomer%3Dc',
  ],
])('%s', (path, expected) => {
  expect(path).toBe(expected)
})

test('an address is read as it was written, and a step only from 1 to 4', () => {
  const query = new URLSearchParams('customer=%20c%20&date=2026-03-10&step=4')
  // Compares the listed fields only. A key that the address lacks reads as an empty string, not as
  // null.
  expect(parseAppointmentCreateParams(query)).toMatchObject({
    customerId: 'c',
    date: '2026-03-10',
    locationId: '',
    step: 4,
  })
  const stepOf = (step: string) => parseAppointmentCreateParams(new URLSearchParams({ step })).step
  // "0" and "5" fall outside the range, while "two" and the blank become NaN, which fails both
  // comparisons.
  expect(['0', '5', 'two', ' ', '1'].map(stepOf)).toEqual([null, null, null, null, 1])
})

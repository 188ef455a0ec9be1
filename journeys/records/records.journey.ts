/*
 * Registers the shared two-person journeys for the records listed here, apart from those of
 * finance. A new record takes part once it fulfils SharedRecord and stands in the list.
 */
import { bookingRules } from './booking-rules'
import { businessProfile } from './business-profile'
import { customer } from './customer'
import { memberNote } from './member'
import type { SharedRecord } from './record'
import { service } from './service'
import { survey } from './survey'
import { playTwoPeopleAt } from './two-people'
import { memberWeek, salonWeek } from './weeks'

const RECORDS: SharedRecord[] = [
  bookingRules,
  businessProfile,
  service,
  survey,
  salonWeek,
  memberWeek,
  memberNote,
  customer,
]

for (const record of RECORDS) playTwoPeopleAt(record)

import { bookingRules } from './booking-rules'

const RECORDS: SharedRecord[] = []

import type { SharedRecord } from './record'
import { service } from './service'
import { survey } from './survey'
import { playTwoPeopleAt } from './two-people'
import { memberWeek, salonWeek } from './weeks'

const RECORDS: SharedRecord[] = [bookingRules, businessProfile, memberNote, memberWeek, salonWeek, service, survey]

for (const record of RECORDS) playTwoPeopleAt(record)

import { bookingRules } from './booking-rules'
import type { SharedRecord } from './record'
import { survey } from './survey'
import { playTwoPeopleAt } from './two-people'

const RECORDS: SharedRecord[] = [bookingRules, survey]

for (const record of RECORDS) playTwoPeopleAt(record)

import { bookingRules } from './booking-rules'
import type { SharedRecord } from './record'
import { playTwoPeopleAt } from './two-people'

const RECORDS: SharedRecord[] = [bookingRules]

for (const record of RECORDS) playTwoPeopleAt(record)

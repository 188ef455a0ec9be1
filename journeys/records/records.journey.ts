import { bookingRules } from './booking-rules'
import type { SharedRecord } from './record'
import { service } from './service'
import { survey } from './survey'
import { playTwoPeopleAt } from './two-people'

const RECORDS: SharedRecord[] = [bookingRules, service, survey]

for (const record of RECORDS) playTwoPeopleAt(record)

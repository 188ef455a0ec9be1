/*
 * Works out who a campaign goes to and what it costs. An audience is either a preset rule, tested
 * against the customers of the business, or a fixed list of customer ids. takeSnapshot resolves it
 * at a given moment, fills the tokens of the text for each customer and counts message parts, and
 * countCredits adds those up. The result is plain data, so later changes to customers do not alter
 * a snapshot already taken.
 */
import { toPersianDigits } from '@/shared/digits'
import type { CustomerSavedSegment } from '@/shared/lib/api/openapi/records/customers'
import type { SmsCampaignAudiencePreset } from '@/shared/lib/api/openapi/records/sms'
import { toJalaliParts } from '@/shared/time/jalali-date'
import { DAY_MS, TEHRAN_OFFSET_MS } from '../clock'
import { defineTable, type Records, type StoredCustomer } from '../salon'

export interface StoredSegment extends CustomerSavedSegment {
  businessId: string
  customerIds: readonly string[]
}

export const savedSegments = defineTable<StoredSegment>()

/** A saved list is copied into the campaign. */
export type Audience = { preset: SmsCampaignAudiencePreset } | { customerIds: readonly string[] }

/** Who was matched, and what each message costs to those of them who have a number. */
export interface Snapshot {
  totalMatched: number
  messages: readonly { phone: string; parts: number }[]
}

const completedVisits = (records: Records, { id }: StoredCustomer) =>
  records.visits.where('customerId', id).filter(({ status }) => status === 'completed')

/**
 * The latest completed visit, or undefined if there is none. The filter has made a new array, so
 * sorting does not disturb the table. The times are compared as strings, which needs them all in
 * one ISO format.
 */
const lastVisit = (records: Records, customer: StoredCustomer) =>
  completedVisits(records, customer).sort((a, b) => (a.startAt < b.startAt ? 1 : -1))[0]

/** By the day key, so that the machine's own zone has no say. */
const jalaliMonth = (moment: number) =>
  toJalaliParts(new Date(moment + TEHRAN_OFFSET_MS).toISOString().slice(0, 10)).month

type AboutCustomer<Result> = (customer: StoredCustomer, records: Records, now: number) => Result

const PRESETS: Record<SmsCampaignAudiencePreset, AboutCustomer<boolean>> = {
  allCustomers: () => true,
  vip: ({ isVip }) => Boolean(isVip),
  // Compares the Jalali month alone, not the year; a customer without a birthdate never matches.
  birthdayThisMonth: ({ birthdate }, _, now) =>
    Boolean(birthdate && jalaliMonth(Date.parse(birthdate)) === jalaliMonth(now)),
  neverVisited: (customer, records) => completedVisits(records, customer).length === 0,
  frequent: (customer, records) => completedVisits(records, customer).length >= 5,
  newLast30Days: ({ createdAt }, _, now) => now - Date.parse(createdAt) <= 30 * DAY_MS,
}

const settingsOf = (records: Records, { businessId }: StoredCustomer) => records.businesses.get(businessId)?.settings

const TOKEN_VALUES = new Map<string, AboutCustomer<string | undefined>>([
  ['name', ({ name }) => name.split(' ')[0]],
  ['gender_prefix', ({ gender }) => (gender === 'male' ? 'آقای' : 'خانم')],
  ['business_name', (customer, records) => settingsOf(records, customer)?.name],
  ['business_phone', (customer, records) => settingsOf(records, customer)?.phone],
  ['website', (customer, records) => `${settingsOf(records, customer)?.slug ?? 'www'}.salon.example`],
  ['last_service', (customer, records) => lastVisit(records, customer)?.services[0]?.name],
  [
    'last_visit_days',
    (customer, records, now) => {
      const visit = lastVisit(records, customer)
      return visit && toPersianDigits(Math.floor((now - Date.parse(visit.startAt)) / DAY_MS))
    },
  ],
])

/**
 * An empty key matches too, so "{{}}" is reported as an unknown token. Keys are taken literally:
 * "{{ name }}" with spaces is unknown. The g flag is needed by matchAll and makes replace fill
 * every token.
 */
const TOKEN = /\{\{([^{}]*)\}\}/g
const PART_LENGTH = 70

export const hasUnknownToken = (body: string): boolean =>
  [...body.matchAll(TOKEN)].some(([, key = '']) => !TOKEN_VALUES.has(key))

export function takeSnapshot(
  records: Records,
  { businessId, audience, body }: { businessId: string; audience: Audience; body: string },
  now: number,
): Snapshot {
  // Ids of a saved list whose customer is no longer found are dropped here, so they do not count
  // in totalMatched either.
  const matched =
    'preset' in audience
      ? records.customers
          .where('businessId', businessId)
          .filter((customer) => PRESETS[audience.preset](customer, records, now))
      : audience.customerIds.flatMap((id) => records.customers.get(id) ?? [])
  const messages = matched.flatMap((customer) => {
    // Customers without a phone stay in totalMatched but get no message and cost nothing.
    if (!customer.phone) return []
    const text = body.trim().replace(TOKEN, (_, key: string) => TOKEN_VALUES.get(key)?.(customer, records, now) ?? '')
    // Length is measured after the tokens are filled, so the cost can differ between customers.
    // Spreading counts code points, not UTF-16 units. 70 characters make one part, 71 make two,
    // and a text that ends up empty still costs one.
    return { phone: customer.phone, parts: Math.max(1, Math.ceil([...text].length / PART_LENGTH)) }
  })
  return { totalMatched: matched.length, messages }
}

export const countCredits = (messages: Snapshot['messages']): number =>
  messages.reduce((sum, { parts }) => sum + parts, 0)

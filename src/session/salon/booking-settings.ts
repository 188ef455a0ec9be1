import type { BookingRules, BookingSettings } from '@/shared/lib/api/openapi/records/booking'
import { isRecord } from '@/shared/record'
import { DAY_MS, HOUR_MS } from '@/shared/time/time-units'
import { isPresent } from '../query-helpers'
import { buildBookingUrl } from './booking-url'

/** The rules as people set them. */
export interface BookingRulesForm extends Pick<BookingRules, 'allowSelectStaff' | 'allowSelectLocation'> {
  minAdvanceHours: number
  maxAdvanceDays: number
}

export interface BookingSettingsView extends Pick<BookingSettings, 'slug' | 'profile'> {
  bookingEnabled: boolean
  bookingUrl: string | null
  rules: BookingRulesForm
}

/** Reads an answer, which may come bare or in an envelope; null when it holds no booking record. */
export function unwrapBookingRecord(body: unknown): BookingSettings | null {
  const record = isRecord(body) && 'data' in body ? body.data : body
  return isBookingRecord(record) ? record : null
}

function isBookingRecord(value: unknown): value is BookingSettings {
  return isRecord(value) && typeof value.isActive === 'boolean'
}

/** What a record without rules shows. */
export const DEFAULT_BOOKING_RULES: BookingRulesForm = {
  minAdvanceHours: 0,
  maxAdvanceDays: 30,
  allowSelectStaff: false,
  allowSelectLocation: true,
}

/** A rule that the record lacks takes its usual value. */
export function readBookingRules(rules: BookingSettings['rules']): BookingRulesForm {
  if (!rules) return DEFAULT_BOOKING_RULES
  const { allowSelectStaff, minAdvance, maxAdvance } = rules
  const usual = DEFAULT_BOOKING_RULES
  return {
    allowSelectStaff: allowSelectStaff ?? usual.allowSelectStaff,
    // Businesses have one location for now, so there is nothing to choose.
    allowSelectLocation: false,
    minAdvanceHours: isPresent(minAdvance) ? Math.round(minAdvance / HOUR_MS) : usual.minAdvanceHours,
    maxAdvanceDays: isPresent(maxAdvance) ? Math.round(maxAdvance / DAY_MS) : usual.maxAdvanceDays,
  }
}

export function toBookingSettingsView({ isActive, slug, profile, rules }: BookingSettings): BookingSettingsView {
  return {
    bookingEnabled: isActive,
    slug: slug ?? null,
    bookingUrl: buildBookingUrl(slug),
    profile,
    rules: readBookingRules(rules),
  }
}

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max)

export function toBookingRulesPatch(
  form: BookingRulesForm,
  force: { forceAllowSelectStaff?: boolean; forceAllowSelectLocation?: boolean } = {},
): BookingRules {
  return {
    allowSelectStaff: force.forceAllowSelectStaff ?? form.allowSelectStaff,
    allowSelectLocation: force.forceAllowSelectLocation ?? form.allowSelectLocation,
    minAdvance: Math.round(clamp(form.minAdvanceHours, 0, 168) * HOUR_MS),
    maxAdvance: Math.round(clamp(form.maxAdvanceDays, 1, 365) * DAY_MS),
  }
}

import type { BookingSettings } from '@/shared/lib/api/openapi/records/booking'
import { isRecord } from '@/shared/record'
import { DAY_MS, HOUR_MS } from '@/shared/time/time-units'
import { buildBookingUrl } from './booking-url'

type BookingRules = NonNullable<BookingSettings['rules']>

/** The rules as people set them. */
export interface BookingRulesForm extends Pick<BookingRules, 'allowSelectStaff' | 'allowSelectLocation'> {
  minAdvanceHours: number
  maxAdvanceDays: number
}

export interface BookingSettingsView extends Pick<BookingSettings, 'slug' | 'profile'> {
  bookingEnabled: boolean
  bookingUrl: string | null
  rules?: BookingRulesForm
}

/** What a write sends: fields to change, the rules' among them at the top. */
export type BookingSettingsPatch = Partial<Omit<BookingSettings, 'rules'> & BookingRules>

/** Reads an answer, which may come bare or in an envelope; null when it holds no booking record. */
export function unwrapBookingRecord(body: unknown): BookingSettings | null {
  const record = isRecord(body) && 'data' in body ? body.data : body
  return isBookingRecord(record) ? record : null
}

function isBookingRecord(value: unknown): value is BookingSettings {
  return isRecord(value) && typeof value.isActive === 'boolean'
}

export function toBookingSettingsView({ isActive, slug, profile, rules }: BookingSettings): BookingSettingsView {
  return {
    bookingEnabled: isActive,
    slug: slug ?? null,
    bookingUrl: buildBookingUrl(slug),
    profile,
    rules: rules && {
      allowSelectStaff: rules.allowSelectStaff,
      // Businesses have one location for now, so there is nothing to choose.
      allowSelectLocation: false,
      minAdvanceHours: Math.round(rules.minAdvance / HOUR_MS),
      maxAdvanceDays: Math.round(rules.maxAdvance / DAY_MS),
    },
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

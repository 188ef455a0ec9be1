import { RANGE_PRESETS, type RangePreset } from '../lib/api/openapi/enumerations'
import { DAY_MS, HOUR_MS } from './time-units'

/** Two instants as ISO texts in UTC; `to` itself is not part of the window. */
export interface TimeWindow {
  from: string
  to: string
}

/** Midnight in the device's time zone. */
export function startOfDay(date: Date): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate())
}

export const startOfToday = (): Date => startOfDay(new Date())

export function startOfNextDay(date: Date): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1)
}

/** From the first day's midnight to the midnight that ends the last day. */
export function getDayWindow(firstDay: Date, lastDay: Date = firstDay): TimeWindow {
  return { from: startOfDay(firstDay).toISOString(), to: startOfNextDay(lastDay).toISOString() }
}

/** Ranges that only touch do not overlap. */
export function rangesOverlap(startA: number, endA: number, startB: number, endB: number): boolean {
  return startA < endB && startB < endA
}

/** The window that ends at the reference instant and reaches back as far as the preset says. */
export function rangePresetToWindow(preset: RangePreset, reference: Date = new Date()): TimeWindow {
  const length = Number.parseInt(preset, 10)
  const from =
    preset === RANGE_PRESETS.Value3M
      ? subtractUtcMonths(reference, length)
      : new Date(reference.getTime() - length * (preset.endsWith('h') ? HOUR_MS : DAY_MS))
  return { from: from.toISOString(), to: reference.toISOString() }
}

function subtractUtcMonths(date: Date, months: number): Date {
  const result = new Date(date)
  result.setUTCDate(1)
  result.setUTCMonth(result.getUTCMonth() - months)
  const lastDay = new Date(Date.UTC(result.getUTCFullYear(), result.getUTCMonth() + 1, 0)).getUTCDate()
  result.setUTCDate(Math.min(date.getUTCDate(), lastDay))
  return result
}

const UTC_INSTANT = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}:\d{2}(\.\d{1,3})?Z$/

function parseUtcInstant(text: unknown): Date | null {
  if (typeof text !== 'string' || !UTC_INSTANT.test(text)) return null
  const instant = new Date(text)
  // `Date` turns 30 February into a day of March; such a text names no day at all.
  const isRealDay = !Number.isNaN(instant.getTime()) && instant.toISOString().slice(0, 19) === text.slice(0, 19)
  return isRealDay ? instant : null
}

/** The window with both ends written out to the millisecond; null when an end names no instant or `to` isn't later. */
export function parseStrictIsoWindow(from: unknown, to: unknown): TimeWindow | null {
  const start = parseUtcInstant(from)
  const end = parseUtcInstant(to)
  return start && end && start < end ? { from: start.toISOString(), to: end.toISOString() } : null
}

export interface AppointmentListParams extends Partial<TimeWindow> {
  businessId: string
  page?: number
  limit?: number
  customerId?: string
}

const MAX_PAGE_SIZE = 100

/** What the service is asked and what the answer is kept under, so that equal questions share one answer. */
export function normalizeAppointmentListParams(params: AppointmentListParams): AppointmentListParams {
  const { businessId, page = 0, limit = 0, customerId, from, to } = params
  const customer = customerId?.trim()
  const window = from || to ? parseStrictIsoWindow(from, to) : {}
  if (!window) throw new Error('Invalid appointment time window')
  return {
    businessId,
    ...(page >= 1 && { page }),
    ...(limit >= 1 && { limit: Math.min(limit, MAX_PAGE_SIZE) }),
    ...(customer && { customerId: customer }),
    ...window,
  }
}

/*
 * Turns the reasons against a booking into Refusal objects with a status, a code and a Persian
 * message. The functions only build the refusal; throwing it is left to the caller.
 */
import { toIso } from '../clock'
import { Refusal } from '../http/refusal'
import type { Obstacle } from './obstacles'

/**
 * The Record type demands a text for each Obstacle, so a new one doesn't compile until it has a
 * message here.
 */
const MESSAGES: Record<Obstacle, string> = {
  APPOINTMENT_TOO_SOON: 'تا این زمان وقت کافی نمانده است.',
  APPOINTMENT_TOO_FAR: 'نوبت‌دهی هنوز به این تاریخ نرسیده است.',
  APPOINTMENT_DAY_CLOSED: 'سالن در این روز بسته است.',
  APPOINTMENT_BEFORE_OPENING: 'در این ساعت هنوز کار شروع نشده است.',
  APPOINTMENT_EXTENDS_PAST_CLOSING: 'این نوبت پس از پایان کار تمام می‌شود.',
  APPOINTMENT_BREAK_OVERLAP: 'این نوبت به وقت استراحت می‌خورد.',
  APPOINTMENT_BLOCKED_FULL_DAY: 'این روز برای نوبت بسته شده است.',
  APPOINTMENT_BLOCKED_TIME_RANGE: 'این ساعت برای نوبت بسته شده است.',
  APPOINTMENT_OVERLAPS_EXISTING: 'در این زمان نوبت دیگری ثبت شده است.',
}

/**
 * A clash with another visit is a conflict, 409; the other obstacles give 422.
 */
export const refuseTime = (obstacle: Obstacle): Refusal =>
  new Refusal(obstacle === 'APPOINTMENT_OVERLAPS_EXISTING' ? 409 : 422, obstacle, MESSAGES[obstacle])

/**
 * freeAt is in milliseconds and reaches the client as ISO text.
 */
export const refuseTaken = (freeAt: number): Refusal =>
  new Refusal(409, 'APPOINTMENT_SCHEDULING_WRITE_CONFLICT', 'این زمان گرفته شده است.', {
    details: { suggestedScheduledDate: toIso(freeAt) },
  })

export const refuseUnreadableTime = (): Refusal => new Refusal(422, 'APPOINTMENT_INVALID_TIME', 'زمان نوبت خوانده نشد.')

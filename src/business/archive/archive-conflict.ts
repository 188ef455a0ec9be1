/*
 * Turns a refused archive request into a conflict that the flow can answer with a step.
 * `parseArchiveConflict` lets through a 409 with a readable message, and `classifyArchiveConflict`
 * then picks the kind. In `useArchiveFlow`, visits lead to `appointments_retry`, an open payment
 * to `blocker_checkout`, and `UNKNOWN` to a general error toast.
 */
import { readErrorDetail } from '@/shared/lib/api/api-error-classifiers'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import type { ArchiveBlockingAppointment } from '@/shared/lib/api/openapi/records/business'
import { isRecord } from '@/shared/record'

export type ArchiveConflictKind = 'UPCOMING_APPOINTMENTS' | 'PAYMENT_SESSION' | 'UNKNOWN'

export interface ArchiveConflict {
  kind: ArchiveConflictKind
  message: string
  upcomingAppointments: ArchiveBlockingAppointment[]
}

/** The service has no code of its own for a purchase that is still open. */
const PAYMENT_WORDS = ['checkout', 'payment session', 'پرداخت', 'جلسه']

function readBlockingAppointments({ details }: Record<string, unknown>): ArchiveBlockingAppointment[] {
  // Checks that the list is an array, not what its entries look like; a bare number such as 3
  // gives an empty list.
  return isRecord(details) && Array.isArray(details.upcomingAppointments) ? details.upcomingAppointments : []
}

export function classifyArchiveConflict(refusal: Record<string, unknown>): ArchiveConflictKind {
  // Visits go first: a refusal that lists one and also mentions a payment counts as
  // `UPCOMING_APPOINTMENTS`.
  if (readBlockingAppointments(refusal).length > 0) return 'UPCOMING_APPOINTMENTS'
  // Lower case lets `OPEN_CHECKOUT` match `checkout`. A missing code becomes the word "undefined",
  // which matches nothing.
  const words = `${refusal.code} ${refusal.message}`.toLowerCase()
  return PAYMENT_WORDS.some((word) => words.includes(word)) ? 'PAYMENT_SESSION' : 'UNKNOWN'
}

/** Null for every failure that is no conflict. */
export function parseArchiveConflict(error: unknown): ArchiveConflict | null {
  // Other statuses give an empty record, which has no message and so ends as null below.
  const refusal = getHttpStatus(error) === 409 ? readErrorDetail(error) : {}
  if (typeof refusal.message !== 'string') return null
  return {
    kind: classifyArchiveConflict(refusal),
    message: refusal.message,
    upcomingAppointments: readBlockingAppointments(refusal),
  }
}

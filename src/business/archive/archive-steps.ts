import type { ArchiveBlockingAppointment, BusinessArchiveResult } from '@/shared/lib/api/openapi/records/business'
import { toSearchable } from '@/shared/search'
import { i18n } from '@/texts'

export type ArchiveStep =
  | 'loading'
  | 'consequences'
  | 'appointments'
  | 'reason'
  | 'confirm'
  | 'success'
  | 'appointments_retry'
  | 'blocker_checkout'

export const ARCHIVE_REASONS = [
  'salon_closure',
  'platform_change',
  'new_business',
  'subscription_cost',
  'other',
] as const
export type BusinessArchiveReason = (typeof ARCHIVE_REASONS)[number]

/** Where the owner stands in the sheet, and what she has said so far. */
export interface ArchiveProgress {
  step: ArchiveStep
  /** Future visits, as last counted; null while they could not be. */
  upcoming: number | null
  /** `cancel` only once she has ticked the box and gone on. */
  choice: 'cancel' | 'manage' | null
  isAcknowledged: boolean
  reason: BusinessArchiveReason | null
  otherReason: string
  typedName: string
  /** Of the last refusal. */
  blocking: ArchiveBlockingAppointment[]
  result: BusinessArchiveResult | null
}

export const ARCHIVE_START: ArchiveProgress = {
  step: 'loading',
  upcoming: null,
  choice: null,
  isAcknowledged: false,
  reason: null,
  otherReason: '',
  typedName: '',
  blocking: [],
  result: null,
}

const NUMBERED_STEPS: readonly ArchiveStep[] = ['consequences', 'appointments', 'reason', 'confirm']

/** The numbers belong to the steps: without future visits the count goes from one to three. */
export function getArchiveStepProgress(step: ArchiveStep): { current: number; total: number } | null {
  const current = NUMBERED_STEPS.indexOf(step) + 1
  return current > 0 ? { current, total: NUMBERED_STEPS.length } : null
}

export const resolveCancelFutureAppointments = (
  explicit: boolean | undefined,
  choice: ArchiveProgress['choice'],
): boolean => explicit ?? choice === 'cancel'

/** The service keeps the reason in words; empty while there is none. */
export function getArchiveReasonText({ reason, otherReason }: Pick<ArchiveProgress, 'reason' | 'otherReason'>): string {
  if (reason === 'other') return otherReason.trim()
  return reason ? i18n.t(`business:archive.reasonOptions.${reason}`) : ''
}

/** A keyboard may have no half-space, and a page shows two spaces as one. */
export function isBusinessNameConfirmed(typed: string, businessName: string): boolean {
  const name = toSearchable(businessName)
  return name !== '' && toSearchable(typed) === name
}

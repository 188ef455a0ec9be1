import { CONNECTION_ERROR_MESSAGE, isHttpRequestError, isOutcomeUnknown } from '@/shared/api-errors'
import { isRecord } from '@/shared/record'

/** What became of a write that did not succeed. Both flags can be set. */
export interface FinanceFailure {
  message: string
  code: string | null
  /** The service may have booked it, or not. */
  unknown: boolean
  /** The record was changed meanwhile. */
  conflict: boolean
}

const turnedAwayRetries = new WeakSet<Error>()

/** For the refusal of a repeated write that says nothing about the first attempt. */
export function leaveOutcomeOpen(refusal: Error): void {
  turnedAwayRetries.add(refusal)
}

const readText = (value: unknown) => (typeof value === 'string' ? value : null)

export function toFinanceFailure(error: unknown): FinanceFailure {
  if (!isHttpRequestError(error) || !error.response) return { message: '', code: null, unknown: true, conflict: false }
  const { status, data } = error.response
  const body = isRecord(data) ? data : {}
  const inner = isRecord(body.error) ? body.error : {}
  const code = readText(inner.code ?? body.errorCode)
  // The client has no toast for a 429: without a text it would pass in silence.
  const fallback = status === 429 ? CONNECTION_ERROR_MESSAGE : ''
  return {
    message: readText(inner.message ?? body.message) || fallback,
    code,
    unknown:
      isOutcomeUnknown(error) || code === 'SALON_FINANCE_IDEMPOTENCY_IN_PROGRESS' || turnedAwayRetries.has(error),
    conflict: status === 409,
  }
}

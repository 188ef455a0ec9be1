import {
  CONNECTION_ERROR_MESSAGE,
  getHttpStatus,
  isHttpRequestError,
  isOutcomeUnknown,
  SessionOverError,
} from '@/shared/lib/api/api-errors'
import { isRecord } from '@/shared/record'
import { i18n } from '@/texts'

interface FailureFlags {
  code?: string | null
  /** The service may have carried the write out, or not. */
  unknown?: boolean
  /** The record was changed meanwhile. */
  conflict?: boolean
  /** This press or an earlier one may have been carried out, and a refusal may come of just that. */
  inDoubt?: boolean
}

/** What became of a write that did not succeed. Several flags can be set. */
export class FinanceFailure extends Error {
  override name = 'FinanceFailure'
  readonly code: string | null
  readonly unknown: boolean
  readonly conflict: boolean
  readonly inDoubt: boolean

  constructor(
    message: string,
    { code = null, unknown = false, conflict = false, inDoubt = unknown }: FailureFlags = {},
  ) {
    super(message)
    this.code = code
    this.unknown = unknown
    this.conflict = conflict
    this.inDoubt = inDoubt
  }
}

/** Undefined for a refusal without a word of its own: the client's toast has told of it. */
export function describeFailure({ unknown, message, conflict }: FinanceFailure): string | undefined {
  if (unknown) return i18n.t('finance:unknown')
  return message || (conflict ? i18n.t('finance:conflict') : undefined)
}

/** Signed out, not allowed, or too many requests: the service has not even looked at the write. */
export const isTurnedAway = (error: unknown): boolean => [401, 403, 429].includes(getHttpStatus(error) ?? 0)

const turnedAwayRetries = new WeakSet<Error>()

/** Notes that the refusal of a repeated write says nothing about its first attempt, which may have been carried out. */
export function leaveOutcomeOpen(refusal: Error): void {
  turnedAwayRetries.add(refusal)
}

const readText = (value: unknown) => (typeof value === 'string' ? value : null)

export function toFinanceFailure(error: unknown): FinanceFailure {
  if (error instanceof FinanceFailure) return error
  if (!isHttpRequestError(error) || !error.response) return new FinanceFailure('', { unknown: true })
  const { status, data } = error.response
  const body = isRecord(data) ? data : {}
  const inner = isRecord(body.error) ? body.error : {}
  const code = readText(inner.code ?? body.errorCode)
  // The client has no toast for a 429: without a text it would pass in silence.
  const fallback = status === 429 ? CONNECTION_ERROR_MESSAGE : ''
  return new FinanceFailure(readText(inner.message ?? body.message) || fallback, {
    code,
    unknown:
      isOutcomeUnknown(error) || code === 'SALON_FINANCE_IDEMPOTENCY_IN_PROGRESS' || turnedAwayRetries.has(error),
    conflict: status === 409,
  })
}

/** Reads what a write depends on, such as the balance. If that fails, the write was not sent: nothing is unknown. */
export async function readBeforeWrite<Data>(read: Promise<Data>): Promise<Data> {
  try {
    return await read
  } catch (error) {
    if (error instanceof SessionOverError) throw error
    throw new FinanceFailure(toFinanceFailure(error).message || CONNECTION_ERROR_MESSAGE)
  }
}

/** The same before a write is sent again. If it fails, nothing is sent, but the first attempt is as open as before. */
export const readBeforeRetry = <Data>(read: Promise<Data>): Promise<Data> =>
  read.catch((error) => {
    throw error instanceof SessionOverError ? error : new FinanceFailure('', { unknown: true })
  })

/*
 * Builds the errors with which an endpoint refuses a call. A `Refusal` carries the HTTP status
 * beside a code and a message, and `toBody` turns it into the failure envelope. The helpers below
 * fix status and code for the usual cases, so that callers only throw what they return.
 */
import type { ApiErrorBody } from '@/shared/lib/api/openapi/records/envelope'

interface Reasons {
  /** Messages under the names of the fields they belong to. */
  fields?: Record<string, string[]>
  details?: Record<string, unknown>
}

/** Thrown anywhere on an endpoint's way, it becomes the answer. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    message: string,
    readonly reasons: Reasons = {},
  ) {
    super(message)
  }

  toBody(): ApiErrorBody {
    return {
      success: false,
      message: this.message,
      error: { code: this.code, message: this.message, ...this.reasons },
    }
  }
}

export const notFound = (message = 'مورد درخواستی پیدا نشد.'): Refusal => new Refusal(404, 'NOT_FOUND', message)

export const notSignedIn = (message = 'برای ادامه وارد حساب خود شوید.'): Refusal =>
  new Refusal(401, 'UNAUTHENTICATED', message)

export const notAllowed = (message = 'شما اجازه این کار را ندارید.'): Refusal =>
  new Refusal(403, 'PERMISSION_DENIED', message)

/**
 * The first message of the first field also becomes the overall message; the general sentence
 * steps in when `fields` is empty.
 */
export const invalid = (fields: Record<string, string[]>): Refusal =>
  new Refusal(422, 'VALIDATION_FAILED', Object.values(fields)[0]?.[0] ?? 'اطلاعات فرستاده‌شده معتبر نیست.', { fields })

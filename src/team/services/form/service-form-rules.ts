/*
 * Converts between the texts of a service form and the numbers of a stored service, and names what
 * is wrong with the values. Prices are stored in rials and typed in toman. The checks return the
 * key of a problem or false, and toSchema turns those keys into translated issues on the matching
 * fields.
 */
import { normalizeDigits } from '@/shared/digits'
import { convertRialsToToman, convertTomanToRials } from '@/shared/money'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'
import type { StaffSelection } from '../data/staff-assignments'

const LONGEST_MINUTES = 240

/**
 * An empty text gives 0 and an unreadable one NaN, so callers that must tell empty from zero test
 * the text itself.
 */
export const readNumber = (text: string): number => Number(normalizeDigits(text.trim()))

/**
 * Falls back to 0 for negative or unreadable text, so checkPrice has to refuse such text before it
 * is converted for sending.
 */
export function tomanTextToRials(text: string): number {
  const toman = readNumber(text)
  return Number.isFinite(toman) && toman >= 0 ? Math.round(convertTomanToRials(toman)) : 0
}

export const rialsToTomanText = (rials: number | null | undefined): string =>
  typeof rials === 'number' && Number.isFinite(rials) ? String(Math.round(convertRialsToToman(rials))) : ''

/**
 * Rounds down to whole minutes: 45.5 gives 45, while 0, empty or unreadable text gives null.
 */
export function parseDurationMinutes(text: string): number | null {
  const minutes = readNumber(text)
  return Number.isFinite(minutes) && minutes > 0 ? Math.floor(minutes) : null
}

export const toDurationFieldValue = (minutes: number | null | undefined): string =>
  minutes && minutes > 0 ? String(minutes) : ''

/** What both forms of a service ask for. */
export interface SharedServiceValues extends StaffSelection {
  /** Minutes. */
  duration: string
  /** Toman. */
  price: string
  categoryId: string
}

/** The name of a text under `services:validation`. */
export type Problem = keyof typeof import('@/texts/services')['services']['validation']

export type Problems<Values> = { [Field in keyof Values]?: Problem | false }

function checkDuration(text: string): Problem | false {
  const minutes = readNumber(text)
  // Has to come before the next check, which would report an empty text as not positive.
  if (!text.trim()) return 'durationRequired'
  if (!Number.isFinite(minutes) || minutes <= 0) return 'durationPositive'
  return minutes > LONGEST_MINUTES && 'durationMax'
}

function checkPrice(text: string): Problem | false {
  const toman = readNumber(text)
  if (!text.trim()) return 'priceRequired'
  return (!Number.isFinite(toman) || toman < 0) && 'pricePositive'
}

export const checkSharedValues = (values: SharedServiceValues): Problems<SharedServiceValues> => ({
  duration: checkDuration(values.duration),
  price: checkPrice(values.price),
  assignedStaffIds: values.staffMode === 'specific' && values.assignedStaffIds.length === 0 && 'staffRequired',
})

/** A form's schema from the function that names each field's problem. */
export const toSchema = <Values>(check: (values: Values) => Problems<Values>) =>
  z.custom<Values>().superRefine((values, context) => {
    // The path puts each issue under its own field. Texts are looked up during validation, so they
    // follow the language in use then.
    for (const [field, problem] of Object.entries<Problem | false | undefined>(check(values))) {
      if (problem)
        context.addIssue({ code: 'custom', path: [field], message: i18n.t(`services:validation.${problem}`) })
    }
  })

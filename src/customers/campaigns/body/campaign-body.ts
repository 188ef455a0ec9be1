import type { TextKey } from '@/texts'
import { fillTokenSamples, findUnknownTokens, type TokenSamples } from './campaign-tokens'

const PART_LENGTH = 70
const MAX_BODY_LENGTH = 700

export const countCodePoints = (text: string): number => [...text].length

/** Into how many messages a text is cut, and the room that is left in the last. */
export function getSmsPartUsage(length: number): { slots: number; remaining: number } {
  if (length <= 0) return { slots: 0, remaining: PART_LENGTH }
  const slots = Math.ceil(length / PART_LENGTH)
  return { slots, remaining: slots * PART_LENGTH - length }
}

/** The characters are those that were typed; the parts are those of the text as a customer would get it. */
export function getBodyStats(text: string, samples: TokenSamples) {
  const trimmed = text.trim()
  const preview = fillTokenSamples(trimmed, samples)
  return {
    codePoints: countCodePoints(trimmed),
    slots: getSmsPartUsage(countCodePoints(preview)).slots,
    unknownTokens: findUnknownTokens(trimmed),
    preview,
  }
}

export function findBodyIssue(text: string): TextKey<'smsCampaigns'> | null {
  const length = countCodePoints(text.trim())
  if (length === 0) return 'validation.bodyEmpty'
  if (length > MAX_BODY_LENGTH) return 'validation.bodyTooLong'
  return findUnknownTokens(text).length > 0 ? 'validation.unknownToken' : null
}

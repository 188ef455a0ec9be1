/*
 * Completes a campaign record for display: texts, recipient counts and credit figures that arrive
 * null or missing get defaults, and the rest passes through in a new object.
 */
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'

type Given<Fields> = { [Name in keyof Fields]?: Fields[Name] | null } | null | undefined

/**
 * Null and undefined are dropped first, or the spread would put them over the defaults. { sent: 5,
 * failed: null } over NOBODY gives sent 5 and failed 0.
 */
const fill = <Fields extends object>(empty: Fields, given: Given<Fields>): Fields => ({
  ...empty,
  ...Object.fromEntries(Object.entries(given ?? {}).filter(([, value]) => value != null)),
})

const NO_TEXT = { title: '', body: '', createdAt: '', updatedAt: '' }
const NOBODY = { valid: 0, sent: 0, failed: 0, uncertain: 0 }
const NO_CREDITS: SmsCampaign['credits'] = { estimated: 0, shortfall: null, reserved: 0, held: 0, holdChanged: false }

/** What the service leaves empty takes no page away. */
export function readCampaign(record: SmsCampaign): SmsCampaign {
  const { title, body, createdAt, updatedAt, recipients, credits } = record
  return {
    ...record,
    ...fill(NO_TEXT, { title, body, createdAt, updatedAt }),
    recipients: fill(NOBODY, recipients),
    credits: fill(NO_CREDITS, credits),
  }
}

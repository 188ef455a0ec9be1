import type { SmsCampaign, SmsCampaignAudiencePreset, SmsCampaignSnapshot } from '@/shared/lib/api/openapi/records/sms'
import type { TextKey } from '@/texts'

export const AUDIENCE_PRESETS: readonly SmsCampaignAudiencePreset[] = [
  'allCustomers',
  'vip',
  'birthdayThisMonth',
  'neverVisited',
  'frequent',
  'newLast30Days',
]

export const findAudiencePreset = (name: string | undefined) => AUDIENCE_PRESETS.find((preset) => preset === name)

/** Of a saved list the campaign keeps a copy, which can only be left as it is or replaced. */
export type CampaignAudience = { mode: 'preset'; preset: SmsCampaignAudiencePreset } | { mode: 'copied' | 'none' }

export function readCampaignAudience(audience: SmsCampaign['audience']): CampaignAudience {
  if (!audience) return { mode: 'none' }
  const { kind } = audience
  const preset = findAudiencePreset(audience.preset)
  if (preset && (!kind || kind === 'preset')) return { mode: 'preset', preset }
  return { mode: !kind || kind === 'custom' ? 'copied' : 'none' }
}

export interface AudienceStatus {
  /** Null while nobody has counted. */
  count: number | null
  /** Why nothing can be sent to this audience. */
  issue: TextKey<'smsCampaigns'> | null
}

export const NOBODY_ELIGIBLE: AudienceStatus = { count: 0, issue: 'audienceCheck.noEligible' }

export function getAudienceSnapshotStatus(snapshot: SmsCampaignSnapshot | null | undefined): AudienceStatus {
  if (snapshot?.state !== 'ready' && snapshot?.state !== 'failed') return { count: null, issue: null }
  if (snapshot.totalMatched === 0) return { count: 0, issue: 'audienceCheck.noMatches' }
  if (snapshot.eligible === 0) return NOBODY_ELIGIBLE
  return { count: snapshot.state === 'ready' ? (snapshot.eligible ?? null) : null, issue: null }
}

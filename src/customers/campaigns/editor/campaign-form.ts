/*
 * Defines the values of the campaign form and translates them in both directions. A stored record
 * becomes form values with labelled tokens, a single audience string and a date on Tehran's clock;
 * the schema checks these, and the payload builder turns them back into what the service takes.
 * Schema and payload share the same readers for audience and send time, so what passes the check
 * is also what gets sent.
 */
import type { UseFormReturn } from 'react-hook-form'
import type { SmsCampaign, SmsCampaignAudiencePreset, SmsCampaignFields } from '@/shared/lib/api/openapi/records/sms'
import { z } from '@/shared/zod'
import { i18n, type TextKey } from '@/texts'
import { findBodyIssue } from '../body/campaign-body'
import { toTokenKeyForm, toTokenLabelForm } from '../body/campaign-tokens'
import { findAudiencePreset, readCampaignAudience } from '../record/campaign-audience'
import { checkScheduleWindow, toTehranScheduleIso, toTehranWallDate } from '../record/campaign-schedule'

export const MAX_TITLE_LENGTH = 200

export interface CampaignEditorValues {
  title: string
  /** Tokens are written with their labels. */
  body: string
  /** The picker's value: `preset:<name>`, `segment:<id>`, `copied`, or empty. */
  audience: string
  scheduleEnabled: boolean
  /** Its local fields show Tehran's clock. */
  scheduledAt: Date | null
}

export type CampaignForm = UseFormReturn<CampaignEditorValues>

/**
 * It has no colon, so it can't be mistaken for a preset or a segment.
 */
export const COPIED_AUDIENCE = 'copied'
export const presetAudience = (preset: SmsCampaignAudiencePreset) => `preset:${preset}`
export const segmentAudience = (id: string) => `segment:${id}`

export const emptyCampaignEditorValues = (): CampaignEditorValues => ({
  title: '',
  body: '',
  audience: '',
  scheduleEnabled: false,
  scheduledAt: null,
})

/**
 * This never yields `segment:<id>`. An audience that is neither preset nor copied becomes the
 * empty string, which the schema refuses.
 */
export function readStoredAudience(campaign: SmsCampaign): string {
  const audience = readCampaignAudience(campaign.audience)
  if (audience.mode === 'preset') return presetAudience(audience.preset)
  return audience.mode === 'copied' ? COPIED_AUDIENCE : ''
}

export const campaignToEditorValues = (campaign: SmsCampaign): CampaignEditorValues => ({
  title: campaign.title,
  body: toTokenLabelForm(campaign.body),
  audience: readStoredAudience(campaign),
  scheduleEnabled: Boolean(campaign.scheduledAt),
  scheduledAt: campaign.scheduledAt ? toTehranWallDate(campaign.scheduledAt) : null,
})

export type CampaignAudienceChoice =
  { kind: 'preset'; preset: SmsCampaignAudiencePreset } | { kind: 'segment'; id: string } | { kind: 'keep' }

/**
 * Null means that no usable audience is chosen: an empty string, a prefix with nothing behind it,
 * or a preset that `findAudiencePreset` doesn't know.
 */
export function readAudienceChoice(audience: string): CampaignAudienceChoice | null {
  if (audience === COPIED_AUDIENCE) return { kind: 'keep' }
  // The name takes everything after the first colon, so `segment:a:1` gives the id `a:1`. Without
  // a match both parts are undefined.
  const [, kind, name] = /^(preset|segment):(.+)$/.exec(audience) ?? []
  if (kind === 'segment' && name) return { kind, id: name }
  const preset = findAudiencePreset(name)
  return preset ? { kind: 'preset', preset } : null
}

/**
 * The switch wins over a date that is still held. The date's local fields already read as Tehran
 * time, so it has to go through `toTehranScheduleIso`; `toISOString` would shift it by the
 * device's zone.
 */
export const readSendTime = ({ scheduleEnabled, scheduledAt }: CampaignEditorValues): string | null =>
  scheduleEnabled && scheduledAt ? toTehranScheduleIso(scheduledAt) : null

/** What is sent for values that have passed the schema. */
export function buildCampaignWritePayload(values: CampaignEditorValues): SmsCampaignFields {
  // For `keep` neither `audience` nor `savedSegmentId` is in the payload, and the body goes out
  // untrimmed, so an untouched text returns exactly as it was stored. The other choices add one
  // key each and trim the body.
  const choice = readAudienceChoice(values.audience)
  const body = toTokenKeyForm(values.body)
  return {
    title: values.title.trim(),
    body: choice?.kind === 'keep' ? body : body.trim(),
    scheduledAt: readSendTime(values),
    ...(choice?.kind === 'preset' && { audience: { schemaVersion: 1, preset: choice.preset, presetVersion: 1 } }),
    ...(choice?.kind === 'segment' && { savedSegmentId: choice.id }),
  }
}

type Issue = TextKey<'smsCampaigns'> | null

function findTitleIssue(title: string): Issue {
  // Measured as it will be sent: spaces alone count as missing, and 200 characters with a space
  // behind them still pass.
  const { length } = title.trim()
  if (length === 0) return 'validation.titleRequired'
  return length > MAX_TITLE_LENGTH ? 'validation.titleTooLong' : null
}

const SCHEDULE_ISSUES = {
  past: 'validation.schedulePast',
  tooFar: 'validation.scheduleTooFar',
  quietHours: 'validation.scheduleInvalid',
} as const

/**
 * The clock is read at each check, so a time that was fine when picked can be refused as past on
 * submitting. A missing time is a fault only while the schedule is on.
 */
function findScheduleIssue(values: CampaignEditorValues): Issue {
  const sendTime = readSendTime(values)
  if (!sendTime) return values.scheduleEnabled ? 'validation.scheduleRequired' : null
  const issue = checkScheduleWindow(sendTime, Date.now())
  return issue && SCHEDULE_ISSUES[issue]
}

export const createCampaignEditorSchema = () =>
  z
    .object({
      title: z.string(),
      body: z.string(),
      audience: z.string(),
      scheduleEnabled: z.boolean(),
      scheduledAt: z.date().nullable(),
    })
    .superRefine((values, context) => {
      // All four fields are checked before anything is reported, so one fault doesn't hide
      // another. The keys have to be the form's field names, because they become the issue paths.
      const issues: Record<string, Issue> = {
        audience: readAudienceChoice(values.audience) ? null : 'validation.audienceRequired',
        title: findTitleIssue(values.title),
        body: findBodyIssue(values.body),
        scheduledAt: findScheduleIssue(values),
      }
      for (const [field, key] of Object.entries(issues)) {
        // Translated while validating, so the message is in the language that is active then.
        if (key) context.addIssue({ code: 'custom', path: [field], message: i18n.t(`smsCampaigns:${key}`) })
      }
    })

import { zodResolver } from '@hookform/resolvers/zod'
import { useEffect, useEffectEvent, useRef } from 'react'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { useChangesUnderWay } from '@/session/writes/under-way'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { useRecordForm } from '@/ui/fields/use-record-form'
import type { SubmittedCampaign } from '../record/campaign.mutations'
import { isCampaignEditable } from '../record/campaign-status'
import {
  type CampaignEditorValues,
  campaignToEditorValues,
  createCampaignEditorSchema,
  emptyCampaignEditorValues,
} from './campaign-form'
import { type DraftWrite, draftMutation } from './draft.mutation'
import { type CampaignEdits, findClashes, isEmpty } from './draft-changes'

const resolver = zodResolver(createCampaignEditorSchema())

/** What was typed while a new message was being stored. The page that opens for the stored message takes it over. */
const typedMeanwhile = new Map<string, CampaignEdits>()

/**
 * The form of a message, and what its writer knows of the stored one. It follows a colleague's changes in every field
 * that she hasn't touched.
 */
export function useCampaignForm(businessId: string, campaign: SmsCampaign | undefined) {
  const stored = campaign ? campaignToEditorValues(campaign) : emptyCampaignEditorValues()
  const { mutationKey } = draftMutation(businessId, campaign?.id ?? 'new')
  const underWay = useChangesUnderWay<DraftWrite>(mutationKey)
  const sent = underWay.map(({ changes }) => changes)
  const { form, getChanges, settle } = useRecordForm<CampaignEditorValues>({
    stored,
    awaited: Object.assign({}, stored, ...sent, typedMeanwhile.get(campaign?.id ?? '')),
    // The service can refuse to take a message in for review and hold what was typed all the same.
    refused: stored,
    resolver,
    reValidateMode: 'onSubmit',
  })
  const seen = useRef<readonly CampaignEdits[]>([stored])
  /** The newest record that holds nothing which she hasn't seen. */
  const subject = useRef<SubmittedCampaign | undefined>(campaign)

  const remember = useEffectEvent(() => {
    seen.current = [...seen.current, ...sent]
  })
  useEffect(() => {
    if (underWay.length > 0) remember()
  }, [underWay])

  const look = useEffectEvent((record: SmsCampaign) => {
    typedMeanwhile.delete(record.id)
    const values = campaignToEditorValues(record)
    const unseen = findClashes(getChanges(), seen.current, values)
    if (isEmpty(unseen)) subject.current = record
    const shown = Object.entries(values).filter(([name]) => !(name in unseen))
    seen.current = [...seen.current, Object.fromEntries(shown)]
  })
  useEffect(() => {
    if (campaign) look(campaign)
  }, [campaign])

  /** She has been told that a colleague was faster: where both have written, the form shows what is stored. */
  function giveWay(record: SmsCampaign) {
    const values = campaignToEditorValues(record)
    const changes = getChanges()
    settle(values, isCampaignEditable(record.status) ? findClashes(changes, seen.current, values) : changes)
    seen.current = [...seen.current, values]
    subject.current = record
  }

  return {
    form,
    isDirty: form.formState.isDirty,
    getChanges,
    giveWay,
    /** Its writes, also those of an editor that was left. */
    write: usePendingWrites({ mutationKey }),
    isHandingIn: underWay.some(({ isForReview }) => isForReview),
    /** What a write of the stored message carries. */
    readWrite: (press: Pick<DraftWrite, 'values' | 'isForReview'>): DraftWrite | null =>
      subject.current ? { ...press, subject: subject.current, changes: getChanges(), seen: seen.current } : null,
    /** After a success; `sent` is what went along. What was typed since stays, and goes along to the message's own page. */
    settle: (record: SmsCampaign, sentChanges: CampaignEdits) => {
      settle(campaignToEditorValues(record), sentChanges)
      if (record.id !== campaign?.id) typedMeanwhile.set(record.id, getChanges())
    },
  }
}

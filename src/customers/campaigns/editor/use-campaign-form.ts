import { zodResolver } from '@hookform/resolvers/zod'
import { useEffect, useEffectEvent, useRef } from 'react'
import { useForm } from 'react-hook-form'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { isCampaignOf } from '../record/campaign.mutations'
import {
  buildCampaignWritePayload,
  type CampaignForm,
  campaignToEditorValues,
  createCampaignEditorSchema,
  emptyCampaignEditorValues,
} from './campaign-form'

const resolver = zodResolver(createCampaignEditorSchema())

/**
 * The form, and the record that it was filled from. Writes carry that record's version and not that of one read later,
 * so they can't overwrite what their writer has never seen.
 */
export function useCampaignForm(campaign: SmsCampaign | undefined, resetKey: number) {
  const form: CampaignForm = useForm({
    resolver,
    reValidateMode: 'onSubmit',
    defaultValues: campaign ? campaignToEditorValues(campaign) : emptyCampaignEditorValues(),
  })
  const { isDirty } = form.formState
  const filledFrom = useRef(campaign)
  const followedKey = useRef(resetKey)

  const fill = (record: SmsCampaign) => {
    filledFrom.current = record
    form.reset(campaignToEditorValues(record))
  }

  const follow = useEffectEvent((record: SmsCampaign, key: number, hasEdits: boolean) => {
    const isNewer = record.version > (filledFrom.current?.version ?? 0)
    // A save whose answer got lost comes back as a newer record with the very edits of the form.
    const losesNothing = !hasEdits || isCampaignOf(record, buildCampaignWritePayload(form.getValues()))
    if (key !== followedKey.current || (isNewer && losesNothing)) fill(record)
    followedKey.current = key
  })
  useEffect(() => {
    if (campaign) follow(campaign, resetKey, isDirty)
  }, [campaign, resetKey, isDirty])

  return { form, isDirty, filledFrom, fill }
}

import { useState } from 'react'
import { useWatch } from 'react-hook-form'
import { useSmsBalanceQuery } from '@/session/salon/sms-balance.query'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { getAudienceSnapshotStatus, NOBODY_ELIGIBLE } from '../record/campaign-audience'
import { useCustomersPresence } from '../record/use-customers-presence'
import { readStoredAudience } from './campaign-form'
import type { useCampaignForm } from './use-campaign-form'

type Draft = Pick<ReturnType<typeof useCampaignForm>, 'form' | 'isDirty'>

/** What keeps a message from being handed in: it would reach nobody, or the credit is too small for it. */
export function useSendingObstacles(businessId: string, campaign: SmsCampaign | undefined, { form, isDirty }: Draft) {
  const presence = useCustomersPresence(businessId)
  const balance = useSmsBalanceQuery({ businessId, enabled: Boolean(campaign), refetchOnMount: 'always' })
  const [wasRefusedCredit, setWasRefusedCredit] = useState(false)
  const [emptyAudience, setEmptyAudience] = useState<string | null>(null)

  const audience = useWatch({ control: form.control, name: 'audience' })
  const counted = getAudienceSnapshotStatus(
    campaign && audience === readStoredAudience(campaign) ? campaign.snapshot : null,
  )
  const audienceStatus = !counted.issue && audience === emptyAudience ? NOBODY_ELIGIBLE : counted
  const isBlocked =
    Boolean(audienceStatus.issue) || presence.noCustomers || presence.checkingCustomers || presence.customersCheckFailed
  // The estimate is about the stored text and audience.
  const exceedsBalance =
    campaign && !isDirty && balance.data && campaign.credits.estimated > (balance.data.availableCredits ?? 0)
  const isCreditShort = !isBlocked && (wasRefusedCredit || Boolean(exceedsBalance))

  return {
    presence,
    audienceStatus,
    isBlocked,
    isCreditShort,
    noteCreditRefused: () => setWasRefusedCredit(true),
    forgetCreditRefusal: () => setWasRefusedCredit(false),
    /** The service has found nobody in the audience that is chosen. */
    noteNobodyEligible: () => setEmptyAudience(form.getValues('audience')),
  }
}

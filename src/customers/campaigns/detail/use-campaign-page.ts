/*
 * Holds the page's state for one campaign and its three writes: going on with it, cancelling it
 * and copying it. Failures of these writes come together in onFailed, which shows a toast and then
 * locks, suspends, rereads or leaves. The editor uses the same lockPage, reload and leaveForList
 * for its own refusals, so both ways end in one state. That state lasts as long as the component
 * that calls the hook.
 */
import { useState } from 'react'
import { useNavigate } from 'react-router'
import { useRecordWrite } from '@/session/writes/record-write'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { releaseLeaveGuard } from '@/ui/navigation-leave-guard'
import { joinWrites } from '@/ui/press/pending-write'
import { buildCampaignPath, CUSTOMER_PATHS } from '../../customer-paths'
import { buildSmsSettingsReturnPath } from '../../sms-credit/sms-settings-return'
import { cancelMutation, continueMutation, duplicateMutation } from '../record/campaign.mutations'
import { getAudienceSnapshotStatus, NOBODY_ELIGIBLE } from '../record/campaign-audience'
import { isEmptyRecipients, mapCampaignError, showCampaignErrorToast } from '../record/campaign-errors'
import { isCampaignTerminal } from '../record/campaign-status'

/** What the service's refusals have taught the page about a campaign, and the writes that it offers. */
export function useCampaignPage(
  businessId: string,
  campaign: SmsCampaign,
  refetch: () => Promise<{ isSuccess: boolean; data?: SmsCampaign }>,
) {
  const navigate = useNavigate()
  // Nothing in this hook sets it back to null. isTooLate does fall away once the campaign reaches
  // a final status, though the lock itself stays.
  const [lock, setLock] = useState<'readOnly' | 'schedulePassed' | null>(null)
  const [isSuspended, setIsSuspended] = useState(false)
  const [isCancelling, setIsCancelling] = useState(false)
  // The campaign version that the service refused for lack of recipients. It is compared with the
  // current version, so the issue lifts by itself when a newer one arrives: refused at version 4,
  // it is gone at version 5.
  const [emptyVersion, setEmptyVersion] = useState<number | null>(null)
  const submission = useRecordWrite(continueMutation(businessId, campaign), undefined)
  const cancellation = useRecordWrite(cancelMutation(businessId, campaign), undefined, {
    onDone: () => setIsCancelling(false),
  })
  const duplication = useRecordWrite(duplicateMutation(businessId, campaign), undefined, {
    onDone: (copy) => void navigate(buildCampaignPath(copy.campaign.id)),
  })

  async function reload() {
    const { isSuccess, data } = await refetch()
    // Undefined stands for a failed read, so a caller can't mistake older data for a fresh answer.
    return isSuccess ? data : undefined
  }
  function lockPage(kind: 'readOnly' | 'schedulePassed') {
    // 'schedulePassed' isn't overwritten by a later 'readOnly', since it is the one that makes
    // isTooLate true and with it the offer to withdraw or copy.
    setLock((before) => (before === 'schedulePassed' ? before : kind))
    if (kind === 'readOnly') void reload()
  }
  function leaveForList() {
    // Released before navigating, so that the guard for unsaved text doesn't hold up a departure
    // the page itself has decided on.
    releaseLeaveGuard()
    void navigate(CUSTOMER_PATHS.campaigns, { replace: true })
  }
  const buyCredits = () => void navigate(buildSmsSettingsReturnPath(campaign.id))

  function onFailed(error: unknown) {
    const action = mapCampaignError(error)
    showCampaignErrorToast(action, error)
    // For these two kinds the cancel dialog stays open for another try. The others close it,
    // because the page below is about to change or has something to show.
    if (action.kind !== 'keepDraft' && action.kind !== 'none') setIsCancelling(false)
    switch (action.kind) {
      case 'suspend':
        return setIsSuspended(true)
      case 'buyCredits':
        return buyCredits()
      case 'leaveList':
        return leaveForList()
      case 'readOnly':
      case 'schedulePassed':
        return lockPage(action.kind)
      case 'refetchReplaceForm':
      case 'refetchHideAction':
        return void reload()
      case 'field':
        if (!isEmptyRecipients(action)) return
        // The version is noted first, so the issue shows at once and stays until the reread brings
        // a newer version. Other field errors have no field on this page and end with the toast.
        setEmptyVersion(campaign.version)
        return void refetch()
    }
  }

  return {
    lock,
    isTooLate: lock === 'schedulePassed' && !isCampaignTerminal(campaign.status),
    isSuspended,
    audienceIssue:
      getAudienceSnapshotStatus(campaign.snapshot).issue ??
      (emptyVersion === campaign.version ? NOBODY_ELIGIBLE.issue : null),
    write: joinWrites(submission, duplication, cancellation),
    isSubmitting: submission.isPending,
    isCopying: duplication.isPending,
    isCancelling,
    cancellation,
    setIsCancelling,
    reload,
    lockPage,
    leaveForList,
    buyCredits,
    submit: () => submission.send({ onFailed }),
    cancel: () => cancellation.send({ onFailed }),
    duplicate: () => duplication.send({ onFailed }),
  }
}

export type CampaignPageState = ReturnType<typeof useCampaignPage>

import { useRef, useState } from 'react'
import { useWatch } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { tellUntoldFailure } from '@/session/error-toasts'
import { useSmsBalanceQuery } from '@/session/salon/sms-balance.query'
import { useStay, useWrite } from '@/session/writes/use-write'
import type { SmsCampaign, SmsCampaignFields } from '@/shared/lib/api/openapi/records/sms'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { releaseLeaveGuard } from '@/ui/navigation-leave-guard'
import { joinWrites } from '@/ui/pending-write'
import { buildSmsSettingsReturnPath } from '../../sms-credit/sms-settings-return'
import { useCampaignMutations } from '../record/campaign.mutations'
import { getAudienceSnapshotStatus, NOBODY_ELIGIBLE } from '../record/campaign-audience'
import {
  type CampaignErrorAction,
  isEmptyRecipients,
  mapCampaignError,
  showCampaignErrorToast,
} from '../record/campaign-errors'
import type { CampaignAnswer } from '../record/campaigns.query'
import { useCustomersPresence } from '../record/use-customers-presence'
import { buildCampaignWritePayload, readStoredAudience } from './campaign-form'
import { useCampaignForm } from './use-campaign-form'
import { useProblemInView } from './use-problem-in-view'

export interface CampaignEditorProps {
  businessId: string
  /** None for a new one. */
  campaign?: SmsCampaign
  /** Each change drops the edits for the campaign as it is now. */
  resetKey?: number
  onCreated?: (id: string) => void
  onConflict: () => void
  onLeaveList: () => void
  onLocked: (kind: 'readOnly' | 'schedulePassed') => void
  onCancel?: () => void
}

const FORM_FIELDS = { audience: 'audience', schedule: 'scheduledAt', body: 'body' } as const
/** After these the review sheet still has something to offer; the others are told by the form behind it. */
const KEEP_REVIEW_OPEN: readonly CampaignErrorAction['kind'][] = ['buyCredits', 'keepDraft', 'none']

/** What the editor knows beside its fields, and what its buttons do. */
export function useCampaignEditor({ businessId, campaign, resetKey = 0, ...host }: CampaignEditorProps) {
  const { t } = useTranslation('smsCampaigns')
  const navigate = useNavigate()
  const { form, isDirty, filledFrom, fill } = useCampaignForm(campaign, resetKey)
  const presence = useCustomersPresence(businessId)
  const balance = useSmsBalanceQuery({ businessId, enabled: Boolean(campaign), refetchOnMount: 'always' })
  const mutations = useCampaignMutations(businessId)
  const create = useWrite(mutations.createMutation)
  const update = useWrite(mutations.updateMutation)
  const submit = useWrite(mutations.submitMutation)
  const write = joinWrites(create, update, submit)
  const [isReviewing, setIsReviewing] = useState(false)
  const [isSuspended, setIsSuspended] = useState(false)
  const [wasRefusedCredit, setWasRefusedCredit] = useState(false)
  const [emptyAudience, setEmptyAudience] = useState<string | null>(null)
  const isUnderWay = useRef(false)
  const beginStay = useStay()
  const { frame, showProblem } = useProblemInView()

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

  function returnToForm() {
    setIsReviewing(false)
    showProblem()
  }

  function react(error: unknown, { isSubmission }: { isSubmission: boolean }) {
    const action = mapCampaignError(error)
    showCampaignErrorToast(action, error)
    if (!KEEP_REVIEW_OPEN.includes(action.kind)) returnToForm()
    switch (action.kind) {
      case 'leaveList':
        releaseLeaveGuard()
        return host.onLeaveList()
      case 'refetchHideAction':
      case 'refetchReplaceForm':
        return host.onConflict()
      case 'readOnly':
      case 'schedulePassed':
        return host.onLocked(action.kind)
      case 'suspend':
        return setIsSuspended(true)
      case 'buyCredits':
        return setWasRefusedCredit(true)
      case 'resetAudience':
        form.setValue('audience', '', { shouldDirty: true })
        return form.setError('audience', { message: t('validation.audienceInvalid') })
      case 'field':
        if (isSubmission && isEmptyRecipients(action)) return setEmptyAudience(form.getValues('audience'))
        return form.setError(FORM_FIELDS[action.field], { message: t(action.messageKey) })
    }
  }

  function finish({ campaign: stored }: CampaignAnswer) {
    fill(stored)
    releaseLeaveGuard()
    setIsReviewing(false)
    if (!campaign) host.onCreated?.(stored.id)
    else if (getAudienceSnapshotStatus(stored.snapshot).issue) showProblem()
  }

  /** One write at a time: the second half of a double tap comes before the buttons are drawn as busy. */
  const withFields = (send: (fields: SmsCampaignFields) => Promise<unknown>) => async () => {
    if (isUnderWay.current) return
    isUnderWay.current = true
    try {
      await form.handleSubmit((values) => send(buildCampaignWritePayload(values)), returnToForm)()
    } finally {
      isUnderWay.current = false
    }
  }

  const save = withFields(async (fields) => {
    const stored = filledFrom.current
    const ends = { onDone: finish, onFailed: (error: unknown) => react(error, { isSubmission: false }) }
    if (!stored) await create.send(fields, ends)
    else if (isDirty) await update.send({ id: stored.id, version: stored.version, ...fields }, ends)
  })

  const sendForReview = withFields(async (fields) => {
    const hasStayed = beginStay()
    const onFailed = (error: unknown) => (hasStayed() ? react(error, { isSubmission: true }) : tellUntoldFailure(error))
    let stored = filledFrom.current
    if (stored && isDirty) {
      try {
        stored = (await mutations.updateMutation.mutateAsync({ id: stored.id, version: stored.version, ...fields }))
          .campaign
      } catch (error) {
        return onFailed(error)
      }
      fill(stored)
      if (getAudienceSnapshotStatus(stored.snapshot).issue) return returnToForm()
    }
    await submit.send(stored ?? fields, { onDone: (answer) => hasStayed() && finish(answer), onFailed })
  })

  const buyCredits = () => {
    setIsReviewing(false)
    void navigate(campaign ? buildSmsSettingsReturnPath(campaign.id) : SETTINGS_PATHS.sms)
  }

  return {
    frame,
    form,
    presence,
    audienceStatus,
    isDirty,
    isBlocked,
    isSuspended,
    isCreditShort,
    write,
    isBusy: write.isPending,
    isReviewing: isReviewing && !isBlocked,
    setIsReviewing,
    save,
    askForReview: isCreditShort ? buyCredits : form.handleSubmit(() => setIsReviewing(true), showProblem),
    confirmReview: isCreditShort ? buyCredits : sendForReview,
    onAudienceChosen: () => {
      setWasRefusedCredit(false)
      form.clearErrors('audience')
    },
  }
}

export type CampaignEditorState = ReturnType<typeof useCampaignEditor>

/*
 * Runs the campaign editor: it joins the form with the writes that store a message or hand it in,
 * and turns their outcome into what the user sees next. A press validates the form and passes the
 * values to `send`, which picks the write. Success goes to `finish`, which settles the form and
 * opens the message's page if its id is new here; failure goes to `react`, which answers by the
 * kind of error. The review sheet lies between asking for review and sending.
 */
import { useMutation } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useStay, useWrite } from '@/session/writes/use-write'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { pickChanges } from '@/shared/same-value'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { releaseLeaveGuard } from '@/ui/navigation-leave-guard'
import { joinWrites } from '@/ui/press/pending-write'
import { toast } from '@/ui/toasts/toast'
import { buildCampaignPath } from '../../customer-paths'
import { buildSmsSettingsReturnPath } from '../../sms-credit/sms-settings-return'
import { useCampaignMutations } from '../record/campaign.mutations'
import { getAudienceSnapshotStatus } from '../record/campaign-audience'
import {
  type CampaignErrorAction,
  isEmptyRecipients,
  mapCampaignError,
  showCampaignErrorToast,
} from '../record/campaign-errors'
import type { CampaignAnswer } from '../record/campaigns.query'
import { buildCampaignWritePayload, type CampaignEditorValues } from './campaign-form'
import { draftMutation } from './draft.mutation'
import { type CampaignEdits, isEmpty } from './draft-changes'
import { useCampaignForm } from './use-campaign-form'
import { useProblemInView } from './use-problem-in-view'
import { useSendingObstacles } from './use-sending-obstacles'

export interface CampaignEditorProps {
  businessId: string
  /** None for a new one. */
  campaign?: SmsCampaign
  /** Whether there is something that isn't stored yet. */
  onEdited?: (hasUnsavedText: boolean) => void
  /** Promises the campaign as it is now, if that can be read. */
  onConflict: () => Promise<SmsCampaign | undefined>
  onLeaveList: () => void
  onLocked: (kind: 'readOnly' | 'schedulePassed') => void
  onCancel?: () => void
}

const FORM_FIELDS = { audience: 'audience', schedule: 'scheduledAt', body: 'body' } as const
/** After these the review sheet still has something to offer; the others are told by the form behind it. */
const KEEP_REVIEW_OPEN: readonly CampaignErrorAction['kind'][] = ['buyCredits', 'keepDraft', 'none']

/** What the editor knows beside its fields, and what its buttons do. */
export function useCampaignEditor({ businessId, campaign, ...host }: CampaignEditorProps) {
  const { t } = useTranslation('smsCampaigns')
  const navigate = useNavigate()
  const draft = useCampaignForm(businessId, campaign)
  const { form, isDirty } = draft
  const { onEdited } = host
  // The callback is a dependency, so a host that passes a new function on each render is told on
  // each render.
  useEffect(() => onEdited?.(isDirty), [isDirty, onEdited])
  const obstacles = useSendingObstacles(businessId, campaign, draft)
  const { isBlocked, isCreditShort } = obstacles
  const mutations = useCampaignMutations(businessId)
  const create = useWrite(mutations.createMutation)
  const submit = useWrite(mutations.submitMutation)
  const store = useWrite(useMutation(draftMutation(businessId, campaign?.id ?? 'new')))
  const beginStay = useStay()
  const write = joinWrites(create, submit, draft.write)
  // The changes that the latest press took along; `hasTypedSince` compares the current ones with
  // them.
  const [sent, setSent] = useState<CampaignEdits>({})
  const [isReviewing, setIsReviewing] = useState(false)
  const [isSuspended, setIsSuspended] = useState(false)
  const { frame, showProblem } = useProblemInView()

  function returnToForm() {
    setIsReviewing(false)
    showProblem()
  }

  // The toast comes first, then the sheet closes unless it can still help, then the kind decides.
  // `keepDraft` and `none` need nothing beyond that.
  function react(error: unknown, { isSubmission }: { isSubmission: boolean }) {
    const action = mapCampaignError(error)
    showCampaignErrorToast(action, error)
    if (!KEEP_REVIEW_OPEN.includes(action.kind)) returnToForm()
    switch (action.kind) {
      case 'leaveList':
        // The form may still be dirty here, so the guard is released before the list opens.
        releaseLeaveGuard()
        return host.onLeaveList()
      case 'refetchHideAction':
      case 'refetchReplaceForm':
        // If the current record can't be read, the form stays as it is.
        return void host.onConflict().then((current) => current && draft.giveWay(current))
      case 'readOnly':
      case 'schedulePassed':
        return host.onLocked(action.kind)
      case 'suspend':
        return setIsSuspended(true)
      case 'buyCredits':
        return obstacles.noteCreditRefused()
      case 'resetAudience':
        // The empty value makes the schema refuse the next press until an audience is chosen; the
        // message explains why the choice is gone.
        form.setValue('audience', '', { shouldDirty: true })
        return form.setError('audience', { message: t('validation.audienceInvalid') })
      case 'field':
        // When handing in, a lack of recipients is noted as an obstacle to sending and not as a
        // fault of a field.
        if (isSubmission && isEmptyRecipients(action)) return obstacles.noteNobodyEligible()
        return form.setError(FORM_FIELDS[action.field], { message: t(action.messageKey) })
    }
  }

  // The parameter hides the state of the same name. Settling has to come before navigating: it
  // puts aside what was typed meanwhile for the page that opens under the new id.
  function finish(answer: CampaignAnswer, sent: CampaignEdits) {
    const { campaign: stored, handedIn } = answer
    draft.settle(stored, sent)
    setIsReviewing(false)
    // The same message stays open, and the form points to the problem if its audience snapshot has
    // one. Any other id, as after a first save, goes to that message's page.
    if (stored.id === campaign?.id) {
      if (getAudienceSnapshotStatus(stored.snapshot).issue) showProblem()
      return
    }
    releaseLeaveGuard()
    void navigate(buildCampaignPath(stored.id), { replace: true, state: { earlierId: handedIn?.id } })
  }

  async function send(values: CampaignEditorValues, { isForReview }: { isForReview: boolean }) {
    // Taken before the write starts, so that later typing doesn't count as sent.
    const changes = draft.getChanges()
    setSent(changes)
    const hasStayed = beginStay()
    const ends = {
      // In place of the page that says so.
      success: ({ handedIn }: CampaignAnswer) => {
        if (handedIn && !hasStayed()) toast.warning(t('detail.earlierKept'))
        return undefined
      },
      // After a save only the changes from the press are settled: if the title was sent and the
      // body typed meanwhile, the body remains unsaved. After a review everything in the form
      // counts as sent.
      onDone: (answer: CampaignAnswer) => finish(answer, isForReview ? draft.getChanges() : changes),
      onFailed: (error: unknown) => react(error, { isSubmission: isForReview }),
    }
    // Null means there is no stored message yet, so the whole payload is created or submitted. For
    // a stored one, a plain save without changes sends nothing, while a review goes out even then.
    const stored = draft.readWrite({ values, isForReview })
    if (!stored) await (isForReview ? submit : create).send(buildCampaignWritePayload(values), ends)
    else if (isForReview || !isEmpty(changes)) await store.send(stored, ends)
  }
  const save = form.handleSubmit((values) => send(values, { isForReview: false }), returnToForm)
  const sendForReview = form.handleSubmit((values) => send(values, { isForReview: true }), returnToForm)

  // A stored message passes its id along for the way back; a new one has none and goes to the
  // plain settings page.
  const buyCredits = () => {
    setIsReviewing(false)
    void navigate(campaign ? buildSmsSettingsReturnPath(campaign.id) : SETTINGS_PATHS.sms)
  }

  // The order matters: a pending write opens the sheet without validating, and a credit shortage
  // is dealt with before the fields are checked. Invalid fields need only `showProblem`, as the
  // sheet isn't open yet.
  function askForReview() {
    // What waits for the connection can be given up there.
    if (write.isPending) setIsReviewing(true)
    else if (isCreditShort) buyCredits()
    else void form.handleSubmit(() => setIsReviewing(true), showProblem)()
  }

  return {
    frame,
    form,
    presence: obstacles.presence,
    audienceStatus: obstacles.audienceStatus,
    isDirty,
    isBlocked,
    isSuspended,
    isCreditShort,
    write,
    /**
     * True until the message is handed in, however long that waits for the connection: what customers will read can't
     * be changed meanwhile.
     */
    isHandingIn: submit.isPending || draft.isHandingIn,
    hasTypedSince: () => !isEmpty(pickChanges(draft.getChanges(), sent)),
    isReviewing: isReviewing && !isBlocked,
    setIsReviewing,
    save,
    askForReview,
    confirmReview: isCreditShort ? buyCredits : sendForReview,
    // Both notes belong to the audience chosen before. The form validates again only on
    // submitting, so the old error would otherwise stay beside the new choice.
    onAudienceChosen: () => {
      obstacles.forgetCreditRefusal()
      form.clearErrors('audience')
    },
  }
}

export type CampaignEditorState = ReturnType<typeof useCampaignEditor>

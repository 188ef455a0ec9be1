import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import { Loaded } from '@/shell/page/Loaded'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { Textarea } from '@/ui/fields/Textarea'
import { usePressShield } from '@/ui/sheets/press-shield'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { acknowledgeMutation, resolveMutation, toldAs } from '../data/feedback.mutations'
import { useFeedbackDetailQuery } from '../data/feedback.query'
import { FeedbackDetail, FeedbackDetailSkeleton } from './FeedbackDetail'
import { canFollowUp, FEEDBACK_RESOLUTION_NOTE_MAX_LENGTH, toResolution } from './invite-rules'

interface FeedbackDetailSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  feedbackId: string
}

/** One invitation in full; a complaint is acknowledged and followed up here. */
export function FeedbackDetailSheet(props: FeedbackDetailSheetProps) {
  // Neither a note nor a write under way follows the sheet to another invitation.
  return <InviteSheet key={props.feedbackId} {...props} />
}

function InviteSheet({ open, onOpenChange, feedbackId }: FeedbackDetailSheetProps) {
  const { t } = useTranslation('feedback')
  const businessId = useBusinessId()
  const canManage = useHasPermission(PERMISSIONS.FEEDBACK_MANAGE)
  const detail = useFeedbackDetailQuery(businessId, feedbackId, open)
  const acknowledge = useWrite(useMutation(acknowledgeMutation(businessId)), { open })
  const resolve = useWrite(useMutation(resolveMutation(businessId)), { open })
  const [note, setNote] = useState('')
  const complaint = canManage && detail.data && canFollowUp(detail.data) ? detail.data : null
  // The closing button may come up under a thumb that is still tapping: late, or in the place of its neighbour.
  usePressShield(open && complaint && (complaint.acknowledgedAt ? 'seen' : 'unseen'))

  function changeOpen(isOpen: boolean) {
    if (!isOpen) setNote('')
    onOpenChange(isOpen)
  }

  function closeComplaint() {
    // On its way out the sheet still takes taps.
    if (!open) return
    const ends = { ...toldAs(t('detail.resolve')), onDone: () => changeOpen(false) }
    void resolve.send({ feedbackId, payload: toResolution(note) }, ends)
  }

  const buttons = complaint && (
    <div className="flex w-full gap-2 *:flex-1">
      {!complaint.acknowledgedAt && (
        <Button
          type="button"
          variant="outline"
          loading={acknowledge.isPending}
          onClick={() => void acknowledge.send(feedbackId, toldAs(t('detail.acknowledge')))}
        >
          {t('detail.acknowledge')}
        </Button>
      )}
      <Button type="button" loading={resolve.isPending} onClick={closeComplaint}>
        {t('detail.resolve')}
      </Button>
    </div>
  )
  const failed = (
    <p role="alert" className="py-8 text-center text-body-2 text-ink-2">
      {t('errors.loadFailed')}
    </p>
  )
  const placeholder = <FeedbackDetailSkeleton />

  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={changeOpen}
      title={t('detail.title')}
      footer={buttons}
      preventOpenAutoFocus
    >
      <div className="flex min-w-0 flex-col gap-5">
        <Loaded query={detail} placeholder={placeholder} off={placeholder} failure={() => failed} retriesRefusal>
          {(invite) => (invite ? <FeedbackDetail invite={invite} showsPhone={canManage} /> : failed)}
        </Loaded>
        {complaint && (
          <Field label={t('detail.resolutionNote')} htmlFor="feedback-resolution-note">
            <Textarea
              rows={4}
              placeholder={t('detail.resolutionNotePlaceholder')}
              value={note}
              onChange={({ target }) => setNote(target.value.slice(0, FEEDBACK_RESOLUTION_NOTE_MAX_LENGTH))}
            />
          </Field>
        )}
      </div>
    </ResponsiveDrawer>
  )
}

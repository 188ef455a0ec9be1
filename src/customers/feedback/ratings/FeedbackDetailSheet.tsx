/*
 * Opens one invitation in a drawer, reads it while open and, for someone who may manage feedback,
 * offers to acknowledge it or close it with a note. What is loaded decides whether those actions
 * show: `complaint` is the record while follow-up is possible or a typed note is still unsaved,
 * and both the footer and the note field hang on it. Writes are followed by their mutation key as
 * well as by this component, so a resolution sent in an earlier opening still locks the field and
 * shows in the button.
 */
import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { useRecordWrite } from '@/session/writes/record-write'
import { useChangesUnderWay } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import type { FeedbackResolution } from '@/shared/lib/api/openapi/records/feedback'
import { Loaded } from '@/shell/page/Loaded'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { Textarea } from '@/ui/fields/Textarea'
import { ActionsUnlessWaiting } from '@/ui/press/ActionsUnlessWaiting'
import { joinWrites } from '@/ui/press/pending-write'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { acknowledgeMutation, resolveMutation, toldAs } from '../data/feedback.mutations'
import { useFeedbackDetailQuery } from '../data/feedback.query'
import { FeedbackDetail, FeedbackDetailSkeleton } from './FeedbackDetail'
import { canFollowUp, FEEDBACK_RESOLUTION_NOTE_MAX_LENGTH, toResolution } from './invite-rules'

/**
 * The parent owns `open`; the sheet asks to be closed through `onOpenChange`, also after a
 * complaint was resolved.
 */
interface FeedbackDetailSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  feedbackId: string
}

/** One invitation in full; a complaint is acknowledged and followed up here. Its key is the `opening`. */
export function FeedbackDetailSheet({ open, onOpenChange, feedbackId }: FeedbackDetailSheetProps) {
  const { t } = useTranslation('feedback')
  const businessId = useBusinessId()
  const canManage = useHasPermission(PERMISSIONS.FEEDBACK_MANAGE)
  // `open` enables the read, so a sheet that is mounted but closed asks for nothing.
  const detail = useFeedbackDetailQuery(businessId, feedbackId, open)
  // Kept in a variable because its key is needed again below to find resolutions that this
  // instance didn't send itself.
  const resolution = resolveMutation(businessId, feedbackId)
  const acknowledge = useRecordWrite(acknowledgeMutation(businessId, feedbackId), undefined, { open })
  const resolve = useWrite(useMutation(resolution), { open })
  // Also when it was sent before the sheet was closed and opened again.
  const resolving = usePendingWrites({ mutationKey: resolution.mutationKey })
  // What was sent with a resolution still under way, if there is one.
  const [sent] = useChangesUnderWay<FeedbackResolution>(resolution.mutationKey)
  // The initial value is read only on mount. A sheet opened anew while its resolution is under way
  // thus shows the note that was sent, not an empty field. Typing later replaces it, cut to the
  // maximum length.
  const [note, setNote] = useState(sent?.resolutionNote ?? '')
  // A colleague may close the complaint while a note is being written. The note then stays until its writer was told
  // that it can't be kept.
  const isNoteUnkept = note.trim() !== '' && note.trim() !== detail.data?.resolutionNote
  // Example: a colleague closes the complaint while "Called her" stands in the field. Follow-up is
  // no longer possible, but the note differs from the stored one, so field and buttons stay. Once
  // the field is empty or equals the stored note, they go. Without loaded data or the permission
  // this is null in any case.
  const complaint = canManage && detail.data && (canFollowUp(detail.data) || isNoteUnkept) ? detail.data : null

  // The drawer closes only when the write is done, so the note remains on screen until then.
  function closeComplaint() {
    void resolve.send(toResolution(note), { ...toldAs(t('detail.resolve')), onDone: () => onOpenChange(false) })
  }

  // Acknowledging disappears once the record has a time for it; closing stays. Both writes are
  // joined, so the pair of buttons answers to either one waiting. The second button uses
  // `resolving` and not `resolve`, which knows only what this instance sent.
  const buttons = complaint && (
    <div className="flex w-full gap-2 *:flex-1">
      <ActionsUnlessWaiting write={joinWrites(acknowledge, resolving)}>
        {!complaint.acknowledgedAt && (
          <Button
            type="button"
            variant="outline"
            loading={acknowledge.isPending}
            onClick={() => void acknowledge.send(toldAs(t('detail.acknowledge')))}
          >
            {t('detail.acknowledge')}
          </Button>
        )}
        <Button type="button" loading={resolving.isPending} onClick={closeComplaint}>
          {t('detail.resolve')}
        </Button>
      </ActionsUnlessWaiting>
    </div>
  )
  // Serves both a failed read and an answer that came back as null.
  const failed = (
    <p role="alert" className="py-8 text-center text-body-2 text-ink-2">
      {t('errors.loadFailed')}
    </p>
  )
  // The same skeleton stands for loading and for a query that is switched off, as it is while the
  // sheet is closed.
  const placeholder = <FeedbackDetailSkeleton />

  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={onOpenChange}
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
              disabled={resolving.isPending}
              onChange={({ target }) => setNote(target.value.slice(0, FEEDBACK_RESOLUTION_NOTE_MAX_LENGTH))}
            />
          </Field>
        )}
      </div>
    </ResponsiveDrawer>
  )
}

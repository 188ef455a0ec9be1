/*
 * Asks the member to confirm a status change, with wording and colour chosen by the target status
 * and a text field for the reason when rejecting. Confirming hands the status and the reason to
 * decision.decide, which resolves to whether the change went through. The sheet closes itself only
 * after a success; a failure leaves it open with the typed reason intact.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useStay } from '@/session/writes/use-write'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { TextKey } from '@/texts'
import { Textarea } from '@/ui/fields/Textarea'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import type { useVisitWrites } from './use-visit-writes'

/**
 * Holds text keys rather than texts, so the table can live outside the component and be translated
 * at render.
 */
type Question = { title: TextKey<'appointments'>; description: TextKey<'appointments'>; isRefusal?: boolean }

const DEFAULT_QUESTION: Question = {
  title: 'detail.dialogs.default.title',
  description: 'detail.dialogs.default.description',
}

/**
 * The keys are optional, so a status without an entry compiles and falls back to the default
 * question; PendingApproval is one.
 */
const QUESTIONS: { [Status in AppointmentStatus]?: Question } = {
  [AppointmentStatus.Confirmed]: {
    title: 'detail.buttons.confirm',
    description: 'detail.dialogs.confirm.description',
  },
  [AppointmentStatus.Completed]: {
    title: 'detail.buttons.complete',
    description: 'detail.dialogs.complete.description',
  },
  [AppointmentStatus.Cancelled]: {
    title: 'detail.buttons.cancel',
    description: 'detail.dialogs.cancel.description',
    isRefusal: true,
  },
  [AppointmentStatus.NoShow]: {
    title: 'detail.buttons.noShow',
    description: 'detail.dialogs.noShow.description',
    isRefusal: true,
  },
  [AppointmentStatus.Rejected]: {
    title: 'detail.dialogs.reject.title',
    description: 'detail.dialogs.reject.description',
    isRefusal: true,
  },
}

interface AppointmentStatusConfirmDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  /** What the visit is about to become. */
  status: AppointmentStatus
  decision: ReturnType<typeof useVisitWrites>['decision']
}

/** Asks once more before the visit's status changes. */
export function AppointmentStatusConfirmDialog({
  open,
  onOpenChange,
  status,
  decision,
}: AppointmentStatusConfirmDialogProps) {
  const { t } = useTranslation('appointments')
  // Lives as long as the component, not the sheet, so close has to empty it or the next opening
  // would show the old reason.
  const [rejectReason, setRejectReason] = useState('')
  const { title, description, isRefusal } = QUESTIONS[status] ?? DEFAULT_QUESTION
  const beginStay = useStay(open)
  // Both cancelling and success end here. The sheet's own open changes are passed on only when
  // they close it.
  const close = () => {
    setRejectReason('')
    onOpenChange(false)
  }
  const confirm = async () => {
    // Taken before the await, so that it marks the opening in which the member confirmed.
    const hasStayed = beginStay()
    // The answer may come after the member has left or reopened the sheet. Checking hasStayed last
    // keeps a late success from closing a later opening and wiping its reason.
    if ((await decision.decide(status, rejectReason)) && hasStayed()) close()
  }
  return (
    <ConfirmSheet
      open={open}
      onOpenChange={(isOpen) => !isOpen && close()}
      title={t(title)}
      description={t(description)}
      variant={isRefusal ? 'destructive' : 'default'}
      isFinal={false}
      cancelLabel={t('detail.buttons.back')}
      confirmLabel={t('detail.buttons.confirmAction')}
      busyLabel={t('detail.statusConfirm.submitting')}
      write={decision}
      onConfirm={() => void confirm()}
    >
      {status === AppointmentStatus.Rejected && (
        <Textarea
          rows={3}
          aria-label={t('detailMeta.rejectReasonPlaceholder')}
          placeholder={t('detailMeta.rejectReasonPlaceholder')}
          value={rejectReason}
          disabled={decision.isPending}
          onChange={(event) => setRejectReason(event.target.value)}
        />
      )}
    </ConfirmSheet>
  )
}

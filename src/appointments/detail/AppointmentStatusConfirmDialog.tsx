import { useTranslation } from 'react-i18next'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { TextKey } from '@/texts'
import { Button } from '@/ui/Button'
import { Textarea } from '@/ui/fields/Textarea'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'

type Question = { title: TextKey<'appointments'>; description: TextKey<'appointments'>; isRefusal?: boolean }

const DEFAULT_QUESTION: Question = {
  title: 'detail.dialogs.default.title',
  description: 'detail.dialogs.default.description',
}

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
  pendingAction: AppointmentStatus | null
  rejectReason: string
  onRejectReasonChange: (reason: string) => void
  isBusy: boolean
  onConfirm: () => void
}

/** Asks once more before the visit's status changes. */
export function AppointmentStatusConfirmDialog({
  open,
  onOpenChange,
  pendingAction,
  rejectReason,
  onRejectReasonChange,
  isBusy,
  onConfirm,
}: AppointmentStatusConfirmDialogProps) {
  const { t } = useTranslation('appointments')
  const { title, description, isRefusal } = (pendingAction && QUESTIONS[pendingAction]) ?? DEFAULT_QUESTION
  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={onOpenChange}
      dismissible={!isBusy}
      title={t(title)}
      description={t(description)}
      footer={
        <div className="grid w-full grid-cols-2 gap-2">
          <Button variant="outline" disabled={isBusy} onClick={() => onOpenChange(false)}>
            {t('detail.buttons.back')}
          </Button>
          <Button
            variant={isRefusal ? 'destructive' : 'default'}
            disabled={isBusy}
            aria-busy={isBusy}
            onClick={onConfirm}
          >
            {t(isBusy ? 'detail.statusConfirm.submitting' : 'detail.buttons.confirmAction')}
          </Button>
        </div>
      }
    >
      {pendingAction === AppointmentStatus.Rejected && (
        <Textarea
          rows={3}
          aria-label={t('detailMeta.rejectReasonPlaceholder')}
          placeholder={t('detailMeta.rejectReasonPlaceholder')}
          value={rejectReason}
          onChange={(event) => onRejectReasonChange(event.target.value)}
        />
      )}
    </ResponsiveDrawer>
  )
}

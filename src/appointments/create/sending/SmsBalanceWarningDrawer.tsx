import { Info, MessageSquarePlus, TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { Button } from '@/ui/Button'
import { InlineNotice } from '@/ui/InlineNotice'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'

interface SmsBalanceWarningDrawerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  loading: boolean
  onConfirm: () => void
}

/** The visit can be booked, but its confirmation will reach the customer only once there is credit. */
export function SmsBalanceWarningDrawer({ loading, onConfirm, ...sheet }: SmsBalanceWarningDrawerProps) {
  const { t } = useTranslation('appointments')
  const navigate = useNavigate()
  const close = () => sheet.onOpenChange(false)
  return (
    <ResponsiveDrawer
      {...sheet}
      title={t('create.smsBalanceWarning.title')}
      description={t('create.smsBalanceWarning.description')}
      footer={
        <div className="flex flex-col gap-2 sm:flex-row-reverse sm:justify-between">
          <div className="flex gap-2">
            <Button type="button" variant="outline" disabled={loading} onClick={close}>
              {t('create.smsBalanceWarning.cancel')}
            </Button>
            <Button
              type="button"
              className="flex-1"
              loading={loading}
              busyLabel={t('create.submitting')}
              onClick={onConfirm}
            >
              {t('create.smsBalanceWarning.continue')}
            </Button>
          </div>
          <Button
            type="button"
            variant="ghost"
            disabled={loading}
            onClick={() => {
              close()
              void navigate('/settings/sms')
            }}
          >
            <MessageSquarePlus aria-hidden />
            {t('create.smsBalanceWarning.goToSms')}
          </Button>
        </div>
      }
    >
      <div className="flex flex-col gap-4">
        <InlineNotice icon={<Info />} message={t('create.smsBalanceWarning.queueNote')} />
        <p className="flex items-center gap-2 font-semibold text-body-2 text-ink">
          <TriangleAlert aria-hidden className="size-5 shrink-0 text-waiting-solid" strokeWidth={1.75} />
          {t('create.smsBalanceWarning.confirmQuestion')}
        </p>
      </div>
    </ResponsiveDrawer>
  )
}

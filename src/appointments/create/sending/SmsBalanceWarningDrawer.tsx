/*
 * Asks, before a booking is sent, whether to go on although the message credit is too low. The
 * user can confirm, cancel, or leave for the credit page and find the way back through returnTo.
 * The caller owns the open state and the sending.
 */
import { Info, MessageSquarePlus, TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { InlineNotice } from '@/ui/InlineNotice'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { useLeaveBooking } from '../use-leave-booking'

interface SmsBalanceWarningDrawerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  /**
   * Locks the way to the credit page as well, so nobody leaves through it while the booking is on
   * its way.
   */
  loading: boolean
  onConfirm: () => void
}

/** The visit can be booked, but its confirmation will reach the customer only once there is credit. */
export function SmsBalanceWarningDrawer({ loading, ...sheet }: SmsBalanceWarningDrawerProps) {
  const { t } = useTranslation('appointments')
  const leaveBooking = useLeaveBooking()
  // Closes the sheet before the navigation starts. The return path is encoded by URLSearchParams,
  // so its own query stays in one piece: "/a?b=1" becomes returnTo=%2Fa%3Fb%3D1.
  const buyCredit = () => {
    sheet.onOpenChange(false)
    void leaveBooking((returnTo) => `/settings/sms?${new URLSearchParams({ returnTo })}`)
  }
  // The spread carries open, onOpenChange and onConfirm; loading was taken out above because
  // ConfirmSheet gets it in the shape of a write.
  return (
    <ConfirmSheet
      {...sheet}
      variant="default"
      title={t('create.smsBalanceWarning.title')}
      description={t('create.smsBalanceWarning.description')}
      // A booking never waits for the connection, so there is nothing to take back.
      write={{ isPending: loading, isRunning: loading, withdraw: () => {} }}
      aboveButtons={
        <Button type="button" variant="ghost" disabled={loading} onClick={buyCredit}>
          <MessageSquarePlus aria-hidden />
          {t('create.smsBalanceWarning.goToSms')}
        </Button>
      }
      cancelLabel={t('create.smsBalanceWarning.cancel')}
      confirmLabel={t('create.smsBalanceWarning.continue')}
      busyLabel={t('create.submitting')}
    >
      <div className="flex flex-col gap-4">
        <InlineNotice icon={<Info />} message={t('create.smsBalanceWarning.queueNote')} />
        <p className="flex items-center gap-2 font-semibold text-body-2 text-ink">
          <TriangleAlert aria-hidden className="size-5 shrink-0 text-waiting-solid" strokeWidth={1.75} />
          {t('create.smsBalanceWarning.confirmQuestion')}
        </p>
      </div>
    </ConfirmSheet>
  )
}

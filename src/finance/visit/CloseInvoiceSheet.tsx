import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/use-connectivity'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import type { SalonVisitInvoice } from '../data/records'
import { MoneyLine } from '../kit/FinanceMoney'
import { FinanceFailureAlert, FinanceOfflineBanner } from '../kit/FinanceNotices'
import { TickField } from '../kit/TickField'
import { PaidLines } from './InvoiceTotalsCard'
import type { InvoiceWrites } from './use-invoice-writes'

interface CloseInvoiceSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  invoice: SalonVisitInvoice
  close: InvoiceWrites['close']
}

/** Closing posts the staff's earnings and can't be undone. */
export function CloseInvoiceSheet({ invoice, close, ...sheet }: CloseInvoiceSheetProps) {
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  const [reason, setReason] = useState('')
  const [isApproved, setIsApproved] = useState(false)
  const overflows = invoice.lines.some((line) => line.fixedOverflowWarning)
  // After a lost answer the very same goes out again. The invoice may ask for a reason by now, but with it the service
  // would take the retry for another write.
  const unsettledBody = close.error?.unknown ? close.variables : undefined
  const isLocked = close.isPending || unsettledBody !== undefined
  const confirm = () => {
    const body =
      overflows && isApproved ? { approveFixedEarningOverflow: true as const, fixedOverflowReason: reason } : {}
    void close.send(unsettledBody ?? body, () => sheet.onOpenChange(false))
  }
  return (
    <ConfirmSheet
      {...sheet}
      variant="default"
      isFinal
      title={t('invoice.close')}
      description={t('invoice.closeLead')}
      confirmLabel={t('invoice.closeConfirm')}
      confirmDisabled={!isOnline}
      write={close}
      locksWhileRunning
      onConfirm={confirm}
    >
      <div className="flex flex-col gap-4">
        <div className="flex flex-col gap-2">
          <PaidLines invoice={invoice} />
          <MoneyLine label={t('invoice.remaining')} rials={invoice.remaining?.rials} />
        </div>
        {overflows && (
          <div className="flex flex-col gap-3 border-hairline border-t pt-4">
            <p className="text-body-2 text-waiting">{t('invoice.overflow')}</p>
            <Field required label={t('invoice.overflowReason')}>
              <Input
                placeholder={t('examples.overflow')}
                autoComplete="off"
                disabled={isLocked}
                value={reason}
                onChange={(event) => setReason(event.target.value)}
              />
            </Field>
            <TickField
              required
              label={t('invoice.overflowCheck')}
              disabled={isLocked}
              checked={isApproved}
              onChange={setIsApproved}
            />
          </div>
        )}
        <FinanceOfflineBanner />
        <FinanceFailureAlert failure={close.error} />
      </div>
    </ConfirmSheet>
  )
}

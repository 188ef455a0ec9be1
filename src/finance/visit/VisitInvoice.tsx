import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import type { Read } from '@/session/read-state'
import { useConnectivity } from '@/session/use-connectivity'
import type { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import { formatTehranDateTime } from '@/shared/time/tehran-time'
import { Button } from '@/ui/Button'
import { FormSection } from '@/ui/fields/FormSection'
import { TextSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { formatMoney } from '../data/money'
import { receiptPath } from '../data/paths'
import { useFinancePermissions } from '../data/permissions'
import type { PaymentRequest, SalonVisitInvoice } from '../data/records'
import { FinanceMoney } from '../kit/FinanceMoney'
import { FinanceFailureAlert, FinanceOfflineBanner } from '../kit/FinanceNotices'
import { FinanceLoaded } from '../kit/FinanceStates'
import { CloseInvoiceSheet } from './CloseInvoiceSheet'
import { InvoiceDiscountEditor } from './InvoiceDiscountEditor'
import { InvoicePanelGateView } from './InvoicePanelGateView'
import { InvoiceTotalsCard } from './InvoiceTotalsCard'
import { type AppointmentInvoiceGate, getAppointmentInvoiceGate } from './invoice-gate'
import { OverpaidInvoice } from './OverpaidInvoice'
import { getCreditRials, pickRequests } from './panel-rules'
import { type InvoiceWrites, useInvoiceWrites } from './use-invoice-writes'

export interface InvoicedVisit {
  appointmentId: string
  status?: AppointmentStatus
  phone?: string | null
}

interface VisitInvoiceProps {
  visit: InvoicedVisit
  invoice: SalonVisitInvoice
  requests: Read<PaymentRequest[]>
  /** Absent while nobody knows whether the salon has a card. */
  settingsActive?: boolean
}

export function VisitInvoice({ visit, invoice, requests, settingsActive }: VisitInvoiceProps) {
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  const { isOnline } = useConnectivity()
  // A list whose refresh failed is shown elsewhere. Here it may lack a transfer, and money would be taken twice.
  const listed = requests.isError ? undefined : requests.data
  const writes = useInvoiceWrites(visit.appointmentId, invoice, listed)
  const [isClosing, setIsClosing] = useState(false)

  const { declared, openSettlement, shown } = pickRequests(listed ?? [], writes.createdLast)
  const isLocked = !isOnline || writes.isRequestUncertain
  const isClosed = invoice.earningsFinalizedAt !== null
  const gate = getAppointmentInvoiceGate({
    appointmentStatus: visit.status ?? '',
    invoiceStatus: invoice.status,
    remainingRials: invoice.remaining?.rials,
    confirmedDepositBaseRials: invoice.confirmedDepositBase?.rials ?? 0,
    earningsFinalized: isClosed,
    settingsActive,
    hasOpenSettlement: openSettlement !== undefined,
    hasDeclaredTransfer: declared !== undefined,
    excessDepositRials: invoice.excessDeposit?.rials ?? 0,
  })
  const isPayable = visit.status === 'completed' && !isClosed && (invoice.remaining?.rials ?? 0) > 0
  const takesReceipt = isPayable && listed && !isLocked && (!openSettlement || openSettlement.status === 'open')
  // The question closes once a colleague has changed the invoice so that it can't be closed, and never opens by itself.
  const isClosable = gate.kind === 'close' && listed !== undefined
  const asksToClose = isClosing && !isClosed && (isClosable || writes.close.isPending)
  if (isClosing && !asksToClose) setIsClosing(false)

  return (
    <div className="flex flex-col gap-3">
      <FinanceOfflineBanner />
      {!asksToClose && <FinanceFailureAlert failure={writes.failure} />}
      <div className="grid grid-cols-1 items-start gap-3 lg:grid-cols-2 lg:gap-5">
        <InvoiceTotalsCard invoice={invoice}>
          {takesReceipt && (
            <Button asChild variant="outline">
              <Link to={receiptPath(invoice.id)}>{t('books.receipts')}</Link>
            </Button>
          )}
        </InvoiceTotalsCard>
        <Section flush>
          <PaymentSection
            visit={visit}
            invoice={invoice}
            gate={gate}
            requests={{ ...requests, data: listed }}
            shown={shown}
            writes={writes}
            disabled={isLocked}
            onClose={() => setIsClosing(true)}
          />
          {isClosed ? (
            <FormSection>
              <p role={writes.close.isSuccess ? 'status' : undefined} className="flex flex-col items-start">
                {invoice.salonShare && <FinanceMoney rials={invoice.salonShare.rials} size="metric" />}{' '}
                <span className="text-caption text-ink-3">{t('invoice.posted')}</span>
              </p>
            </FormSection>
          ) : (
            <InvoiceDiscountEditor writes={writes} invoice={invoice} disabled={!isOnline} />
          )}
        </Section>
      </div>
      {may.earningsSelf && (
        <Button asChild variant="ghost" size="xs" className="ms-1 self-start">
          <Link to="/finance/earnings">{t('invoice.seeEarnings')}</Link>
        </Button>
      )}
      <CloseInvoiceSheet open={asksToClose} onOpenChange={setIsClosing} invoice={invoice} close={writes.close} />
    </div>
  )
}

interface PaymentSectionProps {
  visit: InvoicedVisit
  invoice: SalonVisitInvoice
  gate: AppointmentInvoiceGate
  requests: Read<PaymentRequest[]>
  /** The request whose instructions stand here. */
  shown?: PaymentRequest
  writes: InvoiceWrites
  disabled: boolean
  onClose: () => void
}

/** How the customer can pay, or what has to be done first. */
function PaymentSection({ visit, invoice, gate, requests, shown, ...controls }: PaymentSectionProps) {
  const { t } = useTranslation('finance')
  const isOverpaid = (invoice.excessDeposit?.rials ?? 0) > 0
  const credit = getCreditRials(invoice)
  return (
    <FormSection
      {...(gate.kind === 'review'
        ? { title: t('invoice.reviewLink') }
        : { title: t('invoice.create'), subtitle: t('invoice.noSms') })}
    >
      {credit > 0 && (
        <p className="text-body-2 text-ink-2">{t('invoice.creditNote', { amount: formatMoney(credit) })}</p>
      )}
      <FinanceLoaded query={requests} placeholder={<TextSkeleton lines={4} />}>
        {(known) =>
          gate.kind === 'locked' && isOverpaid ? (
            <OverpaidInvoice invoice={invoice} appointmentId={visit.appointmentId} requests={known} />
          ) : (
            <InvoicePanelGateView
              gate={gate}
              appointmentId={visit.appointmentId}
              phone={visit.phone}
              request={shown}
              {...controls}
            />
          )
        }
      </FinanceLoaded>
      {requests.data && <DeclarationLine declaredAt={shown?.declaredAt} />}
    </FormSection>
  )
}

function DeclarationLine({ declaredAt }: { declaredAt?: string | null }) {
  const { t } = useTranslation('finance')
  if (!declaredAt) return <p className="text-caption text-ink-3">{t('invoice.timelineEmpty')}</p>
  return (
    <p className="text-caption text-ink-2">
      {t('invoice.declaredAt')}: {formatTehranDateTime(declaredAt)}
    </p>
  )
}

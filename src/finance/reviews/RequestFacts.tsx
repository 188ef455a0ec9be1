/*
 * Lays out the facts of one payment request that a reviewer compares with the bank's records. It
 * only displays: the request comes complete from the caller, while the invoice is a separate read
 * that may still be loading and fills just the remaining amount.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { getReadState, type Read } from '@/session/read-state'
import { formatTehranDateTime } from '@/shared/time/tehran-time'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { maskCardNumber } from '../data/card-number'
import { visitInvoicePath } from '../data/paths'
import type { PaymentRequest, SalonVisitInvoice } from '../data/records'
import { FinanceLine, MoneyFigure, MoneyLine } from '../kit/FinanceMoney'
import { FinanceStatusBadge } from '../kit/FinanceStatusBadge'

interface RequestFactsProps {
  request: PaymentRequest
  /**
   * Read apart from the request, so its state must not hold up the other lines.
   */
  invoice: Read<SalonVisitInvoice | null>
}

/** What to look for in the bank's statement. */
export function RequestFacts({ request, invoice }: RequestFactsProps) {
  const { t } = useTranslation('finance')
  // The first two get a line only when they are present, and the link to the invoice needs an
  // appointment.
  const { declaredAt, sourceCardLast4, appointmentId } = request
  // Card numbers are set left to right in a bdi, or the surrounding Persian text could reorder
  // their groups. While the invoice loads, its line says so; afterwards the amount is handed on
  // even when it is undefined.
  return (
    <Section
      title={request.customerName ?? request.id}
      action={<FinanceStatusBadge status={request.status} />}
      className="flex flex-col gap-2"
    >
      <MoneyFigure
        label={t('review.notReceived')}
        rials={request.requested?.rials}
        size="hero"
        className="mb-2 border-hairline border-b pb-3"
      />
      <MoneyLine label={t('invoice.base')} rials={request.base?.rials} />
      <FinanceLine label={t('invoice.card')}>
        <bdi dir="ltr">{maskCardNumber(request.cardNumber)}</bdi>
      </FinanceLine>
      <FinanceLine label={t('invoice.holder')}>{request.accountHolderName}</FinanceLine>
      {declaredAt && <FinanceLine label={t('invoice.declaredAt')}>{formatTehranDateTime(declaredAt)}</FinanceLine>}
      {sourceCardLast4 && (
        <FinanceLine label={t('review.sourceCard')}>
          <bdi dir="ltr">{maskCardNumber(sourceCardLast4)}</bdi>
        </FinanceLine>
      )}
      {getReadState([invoice]) === 'loading' ? (
        <FinanceLine label={t('invoice.remaining')}>
          <span className="text-ink-3">{t('loading')}</span>
        </FinanceLine>
      ) : (
        <MoneyLine label={t('invoice.remaining')} rials={invoice.data?.remaining?.rials} />
      )}
      {appointmentId && (
        <Button asChild variant="link" size="sm" className="self-start px-0">
          <Link to={visitInvoicePath(appointmentId)}>{t('review.invoiceLink')}</Link>
        </Button>
      )}
    </Section>
  )
}

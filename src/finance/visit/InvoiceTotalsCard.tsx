import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { FormSection } from '@/ui/fields/FormSection'
import { Section } from '@/ui/Section'
import type { SalonVisitInvoice } from '../data/records'
import { FinanceLine, MoneyFigure, MoneyLine } from '../kit/FinanceMoney'
import { FinanceStatusBadge } from '../kit/FinanceStatusBadge'
import { getCreditRials } from './panel-rules'

/** `children` stand under the balance: the way to pay it. */
export function InvoiceTotalsCard({ invoice, children }: { invoice: SalonVisitInvoice; children?: ReactNode }) {
  const { t } = useTranslation('finance')
  const excess = invoice.excessDeposit?.rials ?? 0
  return (
    <Section flush>
      <FormSection className="gap-3">
        <FinanceLine label={t('invoice.invoiceStatus')}>
          <FinanceStatusBadge status={invoice.status} />
        </FinanceLine>
        <MoneyFigure label={t('invoice.remaining')} rials={invoice.remaining?.rials} size="hero" />
        {children}
      </FormSection>
      <FormSection className="gap-2">
        <MoneyLine label={t('invoice.subtotal')} rials={invoice.subtotal?.rials} />
        <MoneyLine label={t('invoice.discount')} rials={invoice.discount?.rials} />
        <PaidLines invoice={invoice} />
        {excess > 0 && <MoneyLine label={t('invoice.excess')} rials={excess} />}
      </FormSection>
      {invoice.lines.length > 0 && (
        <FormSection>
          {invoice.lines.map((line) => (
            <InvoiceLine key={line.id} line={line} />
          ))}
        </FormSection>
      )}
    </Section>
  )
}

/** What is to be paid, and what was. */
export function PaidLines({ invoice }: { invoice: SalonVisitInvoice }) {
  const { t } = useTranslation('finance')
  const credit = getCreditRials(invoice)
  return (
    <>
      <MoneyLine label={t('invoice.final')} rials={invoice.finalService?.rials} />
      <MoneyLine label={t('invoice.deposit')} rials={invoice.confirmedDepositBase?.rials} />
      <MoneyLine label={t('invoice.settlementPaid')} rials={invoice.confirmedSettlementBase?.rials} />
      {credit > 0 && <MoneyLine label={t('desk.credit')} rials={credit} />}
    </>
  )
}

function InvoiceLine({ line }: { line: SalonVisitInvoice['lines'][number] }) {
  const { t } = useTranslation('finance')
  const discount = line.allocatedDiscount?.rials ?? 0
  return (
    <div>
      <p className="font-semibold text-body-2 wrap-anywhere">{line.serviceName}</p>
      <p className="text-caption text-ink-3">
        {t('invoice.lineStaff')}: {line.staffDisplayName}
      </p>
      {discount > 0 && <MoneyLine label={t('invoice.allocation')} rials={discount} />}
      {line.fixedOverflowWarning && <p className="text-caption text-waiting">{t('invoice.overflow')}</p>}
      {line.earning && <MoneyLine label={t('reports.earnings')} rials={line.earning.rials} />}
    </div>
  )
}

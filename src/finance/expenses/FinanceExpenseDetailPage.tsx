/*
 * Shows a single expense named by the address: category, time, amount, payee and whether it is
 * paid. The permission decides twice, first whether the read is enabled and then whether the page
 * is refused.
 */
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { formatTehranDateTime } from '@/shared/time/tehran-time'
import { CardSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { financeDeskApi } from '../data/desk'
import { canReadExpenses, useFinancePermissions } from '../data/permissions'
import { useFinanceQuery } from '../data/use-finance-query'
import { FinanceMoney } from '../kit/FinanceMoney'
import { FinanceDenied, FinanceLoaded } from '../kit/FinanceStates'

export function FinanceExpenseDetailPage() {
  const { t } = useTranslation('finance')
  // The empty default gives the key and the call a string even where the route has no such
  // parameter.
  const { expenseId = '' } = useParams()
  const mayRead = canReadExpenses(useFinancePermissions())
  // Here id is the business, supplied by the hook. The hook must run before the refusal below, so
  // mayRead is what keeps it from reading.
  const expense = useFinanceQuery(['expense', expenseId], (id) => financeDeskApi.expense(id, expenseId), mayRead)
  if (!mayRead) return <FinanceDenied />
  return (
    <FinanceLoaded query={expense} placeholder={<CardSkeleton block="h-20" />}>
      {({ category, occurredAt, amountRials, payee, paid }) => (
        <Section title={category} subtitle={formatTehranDateTime(occurredAt)} className="flex flex-col gap-2">
          <FinanceMoney rials={amountRials} size="hero" />
          {payee && <p className="text-body-2 wrap-anywhere">{t('desk.payeeValue', { payee })}</p>}
          <p className="text-caption text-ink-3">{t(paid ? 'desk.expensePaid' : 'desk.expenseRecorded')}</p>
        </Section>
      )}
    </FinanceLoaded>
  )
}

/*
 * Shows one member's earnings as three totals above a list that is drawn part by part.
 * FinanceLoaded stands between the query and the figures: the inner component gets rows once they
 * are loaded and can count on an array. The totals run over all rows while the list takes a slice,
 * so asking for more rows leaves the sums as they were.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { Read } from '@/session/read-state'
import { Button } from '@/ui/Button'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { CardSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { formatMoney } from '../data/money'
import type { EarningRow } from '../data/records'
import { FinanceMoney, MoneyLine } from '../kit/FinanceMoney'
import { FinanceEmptyState, FinanceLoaded } from '../kit/FinanceStates'

/** The service sends all rows since the first day: too many to draw at once. */
const ROWS_AT_ONCE = 30
const BRIEF_ROWS = 3

/**
 * The whole query state is passed in, not bare rows, so that loading and failure are handled here
 * and not by each page.
 */
interface EarningsSummaryProps {
  rows: Read<EarningRow[]>
  /** Starts with a few rows, to keep what stands under them within reach. */
  isBrief?: boolean
}

/** One member's totals, and the rows that they are made of. */
export function EarningsSummary({ rows, isBrief }: EarningsSummaryProps) {
  return (
    <FinanceLoaded query={rows} placeholder={<CardSkeleton block="h-72" />}>
      {(loaded) => <Earnings rows={loaded} firstRows={isBrief ? BRIEF_ROWS : ROWS_AT_ONCE} />}
    </FinanceLoaded>
  )
}

/**
 * Kept apart from the exported component so that its state begins when the rows are there.
 */
function Earnings({ rows, firstRows }: { rows: readonly EarningRow[]; firstRows: number }) {
  const { t } = useTranslation('finance')
  // firstRows counts at mount only; a later change of it has no effect. A brief list goes from 3
  // rows to 33, then 63.
  const [shown, setShown] = useState(firstRows)
  // A row without the amount adds 0, so one gap can't turn the sum into NaN.
  const total = (amount: 'earning' | 'paid' | 'unpaid') => rows.reduce((sum, row) => sum + (row[amount]?.rials ?? 0), 0)
  // With no rows the totals are left out too, rather than shown as three zeros.
  if (rows.length === 0) {
    return (
      <Section flush>
        <FinanceEmptyState>{t('earnings.empty')}</FinanceEmptyState>
      </Section>
    )
  }
  return (
    <Section flush title={t('earnings.unpaidBalance')}>
      <div className="flex flex-col gap-2 border-hairline border-b p-card">
        <FinanceMoney rials={total('unpaid')} size="hero" />
        <MoneyLine label={t('earnings.earned')} rials={total('earning')} />
        <MoneyLine label={t('earnings.paid')} rials={total('paid')} />
      </div>
      <ActionList
        items={rows.slice(0, shown)}
        getKey={({ id }) => id}
        renderItem={(row) => <Row row={row} />}
        showDividers
      />
      {rows.length > shown && (
        <Button
          variant="ghost"
          className="w-full rounded-none border-hairline border-t text-body-2 focus-visible:-outline-offset-2"
          onClick={() => setShown(shown + ROWS_AT_ONCE)}
        >
          {t('earnings.more')}
        </Button>
      )}
    </Section>
  )
}

/**
 * An empty name falls back to the unnamed label as well as a missing one, because of the || here.
 */
function Row({ row: { staffDisplayName, status, earning, unpaid } }: { row: EarningRow }) {
  const { t } = useTranslation('finance')
  // Any status other than the two named here reads as unpaid.
  const state = status === 'paid' ? 'paidStatus' : status === 'partially_paid' ? 'partial' : 'unpaid'
  return (
    <ActionListItem
      grouped
      title={staffDisplayName || t('desk.unnamedStaff')}
      subtitle={t(`earnings.${state}`)}
      badge={
        <span className="flex flex-col items-end">
          <FinanceMoney rials={earning?.rials} />
          <span className="text-ink-3 text-small">
            {t('earnings.unpaidBalance')} {formatMoney(unpaid?.rials)}
          </span>
        </span>
      }
    />
  )
}

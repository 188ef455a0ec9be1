/*
 * Shows the ledger of the current or the previous Persian month to those who may see finance
 * reports. The page holds the chosen period and kind, turns the period into a date window, and
 * hands that window to two blocks that load by themselves. The totals depend on the month alone,
 * while the list of movements depends on the month, the kind and its own page number. A new month
 * or kind mounts the list afresh, which takes it back to page one.
 */
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { FinanceWindow } from '@/shared/lib/api/openapi/records/finance'
import { serverLabel } from '@/texts/server-label'
import { Field } from '@/ui/fields/Field'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { Pagination } from '@/ui/lists/Pagination'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import { PageContent } from '@/ui/screens/PageContent'
import { PageLead } from '@/ui/screens/PageLead'
import { financeDeskApi } from '../data/desk'
import { useMonthSummary } from '../data/finance.query'
import { useFinancePermissions } from '../data/permissions'
import { useFinanceQuery } from '../data/use-finance-query'
import { useToday } from '../data/use-today'
import { MoneyFigure } from '../kit/FinanceMoney'
import { EntryRow, FinanceRows } from '../kit/FinanceRows'
import { FinanceDenied, FinanceLoaded } from '../kit/FinanceStates'
import { getLedgerMonth, type LedgerPeriod } from './ledger-month'

/**
 * Each value does two jobs: it goes to the movements call as it stands, "all" included, and it
 * ends the text key `desk.movements.…` that labels the option. A new kind needs such a text too.
 */
const KINDS = ['all', 'expense', 'journal'] as const

/** One Persian month of the ledger: its totals, and every movement in it. */
export function FinanceLedgerPage() {
  useToday()
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  const [period, setPeriod] = useState<LedgerPeriod>('current')
  const [kind, setKind] = useState('all')
  // Stands below the hooks, since React needs the same hooks in each render, even when permission
  // comes or goes.
  if (!may.report) return <FinanceDenied />
  // Worked out in each render from the present time, so a render after the month has turned gets
  // the new range. The object is new each time, which does no harm to the list: its key and its
  // query go by the strings inside.
  const month = getLedgerMonth(period)
  return (
    <PageContent className="gap-3">
      <PageLead>{t('ledger.lead')}</PageLead>
      <Section className="flex flex-col gap-4">
        <Field label={t('desk.period')}>
          <SelectDrawer
            title={t('desk.period')}
            searchable={false}
            options={[
              { value: 'current', label: t('desk.thisMonth') },
              { value: 'previous', label: t('desk.lastMonth') },
            ]}
            value={period}
            onChange={(chosen) => setPeriod(chosen === 'previous' ? chosen : 'current')}
          />
        </Field>
        <MonthTotals month={month} />
      </Section>
      <Section>
        <Field label={t('desk.movementKind')}>
          <SelectDrawer
            title={t('desk.movementKind')}
            searchable={false}
            options={KINDS.map((value) => ({ value, label: t(`desk.movements.${value}`) }))}
            value={kind}
            onChange={setKind}
          />
        </Field>
      </Section>
      <Movements key={`${month.from} ${kind}`} month={month} kind={kind} />
    </PageContent>
  )
}

function MonthTotals({ month }: { month: FinanceWindow }) {
  const { t } = useTranslation('finance')
  const summary = useMonthSummary(month)
  return (
    <FinanceLoaded query={summary} placeholder={<Skeleton className="h-29 sm:h-13" />}>
      {({ incomeRials, expenseRials, netRials }) => (
        <div className="flex flex-wrap gap-x-2 gap-y-3 *:min-w-fit *:flex-1">
          <MoneyFigure label={t('ledger.income')} rials={incomeRials} />
          <MoneyFigure label={t('ledger.expense')} rials={expenseRials} />
          <MoneyFigure label={t('ledger.difference')} rials={netRials} />
        </div>
      )}
    </FinanceLoaded>
  )
}

/**
 * Expects to be mounted anew for another month or kind, which the parent's `key` sees to. Without
 * that key, someone on page 4 of "all" would land on page 4 of "expense", which may not exist.
 */
function Movements({ month, kind }: { month: FinanceWindow; kind: string }) {
  const { t } = useTranslation('finance')
  const [page, setPage] = useState(1)
  // The key names whatever changes the answer, the page included, so each page is held apart from
  // the others.
  const movements = useFinanceQuery(['movements', month.from, month.to, kind, page], (businessId) =>
    financeDeskApi.movements(businessId, month, page, kind),
  )
  // False as long as no answer is there. The pager still stays from page 2 on, so that a page that
  // is loading, empty or failed leaves a way back.
  const hasMore = movements.data?.hasMore === true
  const list = useRef<HTMLDivElement>(null)
  // The pager stands under the last row, but the next page starts with its first.
  const turnTo = (next: number) => {
    // The wrapper stays mounted while the rows are replaced, so it can be scrolled to at once,
    // before the next page has come.
    setPage(next)
    list.current?.scrollIntoView()
  }
  return (
    <div ref={list} className="flex scroll-mt-16 flex-col gap-3">
      <Section flush title={t('ledger.movements')}>
        <FinanceLoaded query={movements} placeholder={<ListSkeleton rows={10} leading="none" badge />}>
          {({ items }) => (
            <FinanceRows items={items} getKey={(item) => `${item.kind} ${item.id}`} empty={t('desk.noMovements')}>
              {(item) => (
                <EntryRow
                  {...item}
                  to={`/finance/ledger/${encodeURIComponent(item.kind)}/${encodeURIComponent(item.id)}`}
                  title={item.description || serverLabel('finance:desk.movements', item.kind, '')}
                />
              )}
            </FinanceRows>
          )}
        </FinanceLoaded>
      </Section>
      {(page > 1 || hasMore) && (
        <Pagination
          page={page}
          hasMore={hasMore}
          onPageChange={turnTo}
          previousLabel={t('appointments.prev')}
          nextLabel={t('appointments.next')}
          className="self-center"
        />
      )}
    </div>
  )
}

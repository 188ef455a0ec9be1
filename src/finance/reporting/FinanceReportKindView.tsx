/*
 * Draws a parsed ledger report: a donut if the view has points for it, and beside or below it the
 * rows. Each row is first arranged by the report's columns into a headline, a main cell and the
 * others, and then drawn cell by cell. The column's format decides how a value looks, so a report
 * with columns of its own needs no code here.
 */
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { serverLabel } from '@/texts/server-label'
import { hasDonutData } from '@/ui/charts/chart-data'
import { DonutChart } from '@/ui/charts/DonutChart'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { FinanceMoney } from '../kit/FinanceMoney'
import { FinanceRows } from '../kit/FinanceRows'
import { FinanceStatusBadge } from '../kit/FinanceStatusBadge'
import type { FinanceReportKind } from './report-kinds'
import type { FinanceReportView } from './report-records'
import {
  arrangeRow,
  formatFinanceReportDate,
  getColumnLabel,
  getRowKey,
  getSliceLabel,
  type ReportCell,
} from './report-row'

/** One report of the ledger: its donut, where it has one, and its rows. */
export function FinanceReportKindView({ kind, view }: { kind: FinanceReportKind; view: FinanceReportView }) {
  const { t } = useTranslation('finance')
  // A view with no donut leaves this undefined, and `hasDonutData` then keeps the chart out. The
  // memo hands the chart the same array until another view comes.
  const slices = useMemo(() => view.donut?.map(({ name, y }) => ({ label: getSliceLabel(name), value: y })), [view])
  // A kind with no chart title of its own falls back to the general name of the ledger reports.
  const chartTitle = serverLabel('finance:reports.charts', kind, t('reports.v2'))
  return (
    <SectionGroup title={t(`reports.kinds.${kind}`)} description={view.disclaimer}>
      <div className="flex flex-col gap-3 lg:flex-row lg:items-start lg:*:flex-1">
        {hasDonutData(slices) && (
          <Section title={chartTitle}>
            <DonutChart data={slices} valueFormat="currency" seriesName={chartTitle} />
          </Section>
        )}
        <FinanceReportTable {...view} />
      </div>
    </SectionGroup>
  )
}

/**
 * The columns are the same for the whole table, but each row is arranged by itself, so two rows
 * can have different cells as headline.
 */
function FinanceReportTable({ rows, columns }: FinanceReportView) {
  const { t } = useTranslation('finance')
  return (
    <Section flush>
      <FinanceRows items={rows} getKey={getRowKey} empty={t('reports.empty')}>
        {(row) => <FinanceReportRow {...arrangeRow(row, columns)} />}
      </FinanceRows>
    </Section>
  )
}

/**
 * `headline` and `main` may both be undefined, as for a row with no fields. The headline's line
 * then shows a general text, so that the row never stands blank, while the main line is left out.
 * The other cells are keyed by field and label together, because two columns may read the same
 * field.
 */
function FinanceReportRow({ headline, main, others }: ReturnType<typeof arrangeRow>) {
  const { t } = useTranslation('finance')
  return (
    <div className="px-card py-2.5 wrap-anywhere">
      <p className="text-caption text-ink-2">{headline ? <CellValue cell={headline} /> : t('reports.v2')}</p>
      {main && (
        <p className="font-semibold text-body-2">
          <CellValue cell={main} />
        </p>
      )}
      {others.length > 0 && (
        <dl className="mt-0.5 flex flex-wrap items-baseline gap-x-4 gap-y-0.5 text-small">
          {others.map((cell) => (
            <div key={`${cell.key} ${cell.labelKey}`} className="flex items-baseline gap-1.5">
              <dt className="shrink-0 text-ink-3">{getColumnLabel(cell)}</dt>
              <dd>
                <CellValue cell={cell} />
              </dd>
            </div>
          ))}
        </dl>
      )}
    </div>
  )
}

/**
 * The switch names each entry of `COLUMN_FORMATS` and has no default, so a new format needs a case
 * here too.
 */
function CellValue({ cell: { key, format, value } }: { cell: ReportCell }) {
  switch (format) {
    case 'rial':
      // A column can call a field an amount although the row holds text there. Such a value is
      // passed on as null and not as a number.
      return <FinanceMoney rials={typeof value === 'number' ? value : null} />
    case 'status':
      return <FinanceStatusBadge status={String(value)} />
    case 'date':
      return formatFinanceReportDate(String(value))
    case 'text':
      // Only the `bucket` field holds a code that needs a label, such as "0_30". Other text is
      // shown as it came.
      return key === 'bucket' ? serverLabel('finance:reports.buckets', String(value)) : value
  }
}

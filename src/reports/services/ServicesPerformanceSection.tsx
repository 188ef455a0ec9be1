/*
 * Turns the service rows of the income report into a table, two donuts and a stacked chart of
 * completion. One memo computes all four views from the rows and the chosen service ids, and the
 * section hands each to its card. Loading and an empty table replace the whole section, while a
 * single chart without data only empties its own card. The table renders in two steps, so that a
 * long list does not block the page.
 */
import { Banknote, ChartColumnStacked, ListOrdered, Repeat, Scissors } from 'lucide-react'
import { Fragment, useDeferredValue, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import type { IncomeServicesReport, ServiceReportRow } from '@/shared/lib/api/openapi/records/reports'
import { DonutChart } from '@/ui/charts/DonutChart'
import { StackedPercentChart } from '@/ui/charts/SeriesChart'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { CARD_PAIR, ReportCard } from '../sections/ReportCard'
import { ReportListSkeleton } from '../sections/ReportSkeletons'
import { showName } from '../sections/report-figures'
import { describeServiceRow, getServicePerformance } from './service-performance'

interface ServicesPerformanceSectionProps extends IncomeServicesReport {
  isLoading?: boolean
  serviceFilterIds?: string[]
}

/**
 * The `?? []` fallbacks stand inside the memo's callback: as parameter defaults they would be new
 * arrays on each render, and the memo would compute everything again.
 */
export function ServicesPerformanceSection({
  isLoading,
  statistics,
  serviceFilterIds,
}: ServicesPerformanceSectionProps) {
  const { t } = useTranslation('reports')
  // A chart is drawn anew whenever it is handed another list.
  const { table, mostBooked, mostProfitable, lowestCompletion } = useMemo(
    () => getServicePerformance(statistics?.serviceRows ?? [], serviceFilterIds ?? [], t),
    [statistics, serviceFilterIds, t],
  )
  const heading = { title: t('services.title'), icon: <Scissors aria-hidden /> }
  // This comes before the check for an empty table, as the table is empty while loading too and
  // would read as "no data". It comes after the hooks, which must run in the same order on each
  // render.
  if (isLoading) {
    return (
      <SectionGroup {...heading} className="mt-4">
        <ReportListSkeleton />
      </SectionGroup>
    )
  }
  // The table holds all rows that pass the filter, so it is empty when the report has none or when
  // no chosen service is among them. With rows in the table a chart can still be empty: if all
  // rates are 100, `lowestCompletion` has no categories.
  if (table.length === 0) return <ReportCard {...heading} hasData={false} />
  return (
    <SectionGroup {...heading} className="mt-4">
      <Section flush icon={<ListOrdered aria-hidden />} title={t('services.tableTitle')}>
        <ServicesTable rows={table} />
      </Section>
      <div className={CARD_PAIR}>
        <ReportCard icon={<Repeat aria-hidden />} title={t('services.mostBooked')} hasData={mostBooked.length > 0}>
          <DonutChart data={mostBooked} valueFormat="count" seriesName={t('appointments.count')} />
        </ReportCard>
        <ReportCard
          icon={<Banknote aria-hidden />}
          title={t('services.mostProfitable')}
          hasData={mostProfitable.length > 0}
        >
          <DonutChart data={mostProfitable} seriesName={t('income.revenue')} />
        </ReportCard>
      </div>
      <ReportCard
        icon={<ChartColumnStacked aria-hidden />}
        title={t('services.lowestCompletion')}
        hasData={lowestCompletion.categories.length > 0}
      >
        <StackedPercentChart {...lowestCompletion} yAxisMax={100} />
      </ReportCard>
    </SectionGroup>
  )
}

/** As many as fill the screen; the table stands with these, and the others follow without holding up a tap. */
const FIRST_ROWS = 12

function ServicesTable({ rows }: { rows: ServiceReportRow[] }) {
  // The first render counts 12, and a deferred one follows with the full length. When a filter
  // cuts 40 rows to 3, the count is still 40 for a moment, but the slice of the new rows gives
  // just those 3.
  const count = useDeferredValue(rows.length, FIRST_ROWS)
  return (
    <ActionList
      showDividers
      items={rows.slice(0, count)}
      getKey={(row) => row.serviceId}
      renderItem={(row) => <ServiceRow row={row} />}
    />
  )
}

function ServiceRow({ row }: { row: ServiceReportRow }) {
  const { t } = useTranslation('reports')
  // The parts of the second line are their own keys, so no two parts of one row may have the same
  // text.
  return (
    <ActionListItem
      grouped
      title={showName(row.serviceName)}
      // A line breaks between the parts, never between a number and its unit.
      subtitle={describeServiceRow(row, t).map((part, index) => (
        <Fragment key={part}>
          {index > 0 && ' · '}
          <span className="inline-block">{part}</span>
        </Fragment>
      ))}
      subtitleClassName="line-clamp-none"
      leadingIcon={row.isMaintenanceService ? <Scissors aria-hidden /> : <Banknote aria-hidden />}
      leadingIconColor={row.isMaintenanceService ? 'fuchsia' : 'gold'}
    />
  )
}

/*
 * Shows the customer segments as a donut beside a ranked list of the top customers. The two cards
 * share one loading flag, but each has its own source and decides by its own data whether it has
 * something to show, so one can be filled while the other is empty.
 */
import { ChartPie, Crown, UserSearch } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type {
  CustomerSegmentsReport,
  TopCustomerEntry,
  TopCustomersReport,
} from '@/shared/lib/api/openapi/records/reports'
import { formatPrice } from '@/shared/money'
import { hasDonutData } from '@/ui/charts/chart-data'
import { DonutChart } from '@/ui/charts/DonutChart'
import { ActionListItem } from '@/ui/lists/ActionList'
import { SectionGroup } from '@/ui/SectionGroup'
import { CARD_PAIR, ReportCard, type ReportSource } from '../sections/ReportCard'
import { showName } from '../sections/report-figures'

/**
 * Joins two reports in one set of props: the charts hold the segments and the statistics hold the
 * top customers. The page fills them from separate queries, which is why each card gets a source
 * of its own.
 */
interface CustomersAnalysisSectionProps extends CustomerSegmentsReport, TopCustomersReport {
  isLoading?: boolean
  segmentsSource?: ReportSource
  topCustomersSource?: ReportSource
}

export function CustomersAnalysisSection({ isLoading, charts, statistics, ...sources }: CustomersAnalysisSectionProps) {
  const { t } = useTranslation('reports')
  // While the page loads, the section is rendered without statistics. The empty list keeps the
  // check of its length and the mapping below working.
  const topCustomers = statistics?.topCustomers ?? []
  return (
    <SectionGroup title={t('customers.title')} icon={<UserSearch aria-hidden />}>
      <div className={`${CARD_PAIR} items-start`}>
        <ReportCard
          icon={<ChartPie aria-hidden />}
          title={t('customers.segmentsTitle')}
          isLoading={isLoading}
          hasData={hasDonutData(charts?.segments)}
          source={sources.segmentsSource}
        >
          <DonutChart
            points={charts?.segments}
            valueFormat="count"
            countUnit={t('customers.countUnit')}
            seriesName={t('customers.segmentsTitle')}
          />
        </ReportCard>
        <ReportCard
          flush
          icon={<Crown aria-hidden />}
          title={t('customers.topCustomers')}
          isLoading={isLoading}
          hasData={topCustomers.length > 0}
          source={sources.topCustomersSource}
        >
          <ol>
            {topCustomers.map((customer, index) => (
              <TopCustomerRow key={customer.customerId} customer={customer} index={index} />
            ))}
          </ol>
        </ReportCard>
      </div>
    </SectionGroup>
  )
}

/**
 * The rank is the position in the list, which is not sorted here, so the order has to be right on
 * arrival. Each row starts its animation 100 ms after the one above: the third, with index 2,
 * waits 200 ms and shows rank 3.
 */
function TopCustomerRow({ customer, index }: { customer: TopCustomerEntry; index: number }) {
  const { t } = useTranslation('reports')
  return (
    <li className="motion-safe:animate-slide-in" style={{ animationDelay: `${index * 100}ms` }}>
      <ActionListItem
        grouped
        leadingIcon={toPersianDigits(index + 1)}
        leadingIconClassName="size-8 rounded-full font-semibold text-caption"
        title={showName(customer.customerName)}
        subtitle={`${toPersianDigits(customer.visitCount)} ${t('customers.visits')}`}
        badge={<span className="font-semibold text-caption">{formatPrice(customer.totalSpent)}</span>}
      />
    </li>
  )
}

/*
 * Lays out the headline customer figures in one summary card, with the total in the lead and four
 * tiles under it. It also serves as its own loading state, rendered with no figures at all.
 */
import { HeartHandshake, Repeat, UserMinus, UserPlus, Users } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { CustomersReport } from '@/shared/lib/api/openapi/records/reports'
import { showChange } from '../sections/PercentChangeBadge'
import { ReportSummaryCard } from '../sections/ReportSummaryCard'
import { formatCount, formatReportPercent } from '../sections/report-figures'

/**
 * The default object lets the loading state leave the statistics out: each figure is then
 * undefined and goes to the formatters as such. It covers undefined only, not null.
 */
export function CustomersSummarySection({ isLoading, statistics = {} }: CustomersReport & { isLoading?: boolean }) {
  const { t } = useTranslation('reports')
  // New customers and the retention rate are objects: the tile shows their current value, and the
  // whole object goes to the change badge. The other three are plain values and get no badge.
  const { totalCustomers, newCustomers, returningCustomers, retentionRate, churnRate } = statistics
  return (
    <ReportSummaryCard
      icon={<Users aria-hidden />}
      title={t('customers.summaryTitle')}
      description={t('customers.summaryDescription')}
      isLoading={isLoading}
      lead={{ label: t('customers.totalCustomers'), value: formatCount(totalCustomers) }}
      tiles={[
        {
          label: t('metrics.newCustomersShort'),
          value: formatCount(newCustomers?.current),
          icon: <UserPlus />,
          tone: 'success',
          badge: showChange(newCustomers),
        },
        { label: t('customers.returningCustomers'), value: formatCount(returningCustomers), icon: <Repeat /> },
        {
          label: t('customers.retentionRate'),
          value: formatReportPercent(retentionRate?.current),
          icon: <HeartHandshake />,
          tone: 'success',
          badge: showChange(retentionRate),
        },
        { label: t('customers.churnRate'), value: formatReportPercent(churnRate), icon: <UserMinus />, tone: 'danger' },
      ]}
    />
  )
}

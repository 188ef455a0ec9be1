/*
 * Turns the income statistics into one summary card, with total revenue in the lead and four
 * smaller figures as tiles. Every figure is read with optional chaining, so the same component can
 * be drawn with `isLoading` and no statistics at all.
 */
import { CircleCheck, Gauge, ReceiptText, Scissors, TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { IncomeStatistics } from '@/shared/lib/api/openapi/records/reports'
import { Amount } from '@/ui/Amount'
import { showChange } from '../sections/PercentChangeBadge'
import { ReportSummaryCard } from '../sections/ReportSummaryCard'
import { formatCount } from '../sections/report-figures'

export function IncomeSummarySection({
  isLoading,
  statistics,
}: {
  isLoading?: boolean
  statistics?: IncomeStatistics
}) {
  const { t } = useTranslation('reports')
  // When there is no change to show, the whole note is left out, so the words about the previous
  // period do not stand alone.
  const change = showChange(statistics?.totalRevenue)
  // The tile for underperforming services turns to a warning from one upwards; zero or a missing
  // count stays neutral. The other tiles have a fixed tone or none.
  return (
    <ReportSummaryCard
      icon={<Gauge aria-hidden />}
      title={t('metrics.title')}
      description={t('metrics.summaryDescription')}
      isLoading={isLoading}
      lead={{
        label: t('metrics.totalRevenue'),
        value: <Amount rials={statistics?.totalRevenue?.current} />,
        note: change && (
          <span className="flex items-center gap-1.5">
            {change}
            {t('metrics.vsPrevious')}
          </span>
        ),
      }}
      tiles={[
        {
          label: t('metrics.avgTicketValue'),
          value: <Amount rials={statistics?.averageTicketAmount?.current} />,
          icon: <ReceiptText />,
          badge: showChange(statistics?.averageTicketAmount),
        },
        {
          label: t('metrics.completedAppointments'),
          value: formatCount(statistics?.completedAppointmentCount),
          icon: <CircleCheck />,
          tone: 'success',
        },
        { label: t('metrics.activeServices'), value: formatCount(statistics?.activeServiceCount), icon: <Scissors /> },
        {
          label: t('metrics.underperformingServices'),
          value: formatCount(statistics?.underperformingServiceCount),
          icon: <TriangleAlert />,
          tone: (statistics?.underperformingServiceCount ?? 0) > 0 ? 'warning' : 'neutral',
        },
      ]}
    />
  )
}

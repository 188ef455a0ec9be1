/*
 * Shows how the team did: two donuts for revenue and appointments per person, a revenue trend and
 * a ranked list. All of it comes from one personnel report, whose charts and statistics may both
 * be absent while loading. The statistics also supply the names by which the three charts label
 * their people, so charts and leaderboard draw on the same source.
 */
import { Banknote, CalendarCheck, ChartLine, Medal, UserSearch } from 'lucide-react'
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { LeaderboardEntry, PersonnelReport } from '@/shared/lib/api/openapi/records/reports'
import { formatPrice } from '@/shared/money'
import { serverLabel } from '@/texts/server-label'
import { Badge } from '@/ui/Badge'
import { hasDonutData, hasSeriesData, sumDonutPoints } from '@/ui/charts/chart-data'
import { DonutChart } from '@/ui/charts/DonutChart'
import { LineSeriesChart } from '@/ui/charts/SeriesChart'
import { ActionList } from '@/ui/lists/ActionList'
import { SectionGroup } from '@/ui/SectionGroup'
import { isRangeOfHours, type ReportTimeRange } from '../question/report-search-params'
import { CARD_PAIR, ReportCard } from '../sections/ReportCard'
import { ReportInsightRow } from '../sections/ReportInsight'
import { showName } from '../sections/report-figures'
import { getPersonnelNames, tierBadgeVariant } from './personnel-figures'

/**
 * The report's own fields are spread in as props, next to what the page knows: the period and
 * whether it is still loading.
 */
interface PersonnelAnalysisSectionProps extends PersonnelReport {
  timeRange: ReportTimeRange
  isLoading?: boolean
}

export function PersonnelAnalysisSection({ timeRange, isLoading, charts, statistics }: PersonnelAnalysisSectionProps) {
  const { t } = useTranslation('reports')
  // Memoised so that the three charts get the same lookup object until the statistics change.
  const names = useMemo(() => getPersonnelNames(statistics), [statistics])
  // The empty object stands in for missing charts, so each series is simply undefined and its card
  // judges that through `hasData`.
  const { revenueByPersonnel, appointmentsByPersonnel, revenueOverTime } = charts ?? {}
  // The totals serve only the subtitles. A sum of zero leaves the subtitle out, so an empty donut
  // does not announce a total of nothing.
  const [revenue, appointments] = [sumDonutPoints(revenueByPersonnel), sumDonutPoints(appointmentsByPersonnel)]
  // With no statistics the list is empty, and the length test then gives the leaderboard card its
  // empty state.
  const leaderboard = statistics?.leaderboard ?? []
  // The trend marks times as well as dates only when the period is one of hours. In the
  // leaderboard `personnelId` is the key, so a person may stand in it only once.
  return (
    <SectionGroup title={t('personnel.title')} icon={<UserSearch aria-hidden />}>
      <div className={CARD_PAIR}>
        <ReportCard
          icon={<Banknote aria-hidden />}
          title={t('personnel.revenueByPersonnel')}
          subtitle={revenue > 0 && t('personnel.revenueByPersonnelSubtitle', { total: formatPrice(revenue) })}
          isLoading={isLoading}
          hasData={hasDonutData(revenueByPersonnel)}
        >
          <DonutChart points={revenueByPersonnel} seriesName={t('personnel.revenueByPersonnel')} labelLookup={names} />
        </ReportCard>
        <ReportCard
          icon={<CalendarCheck aria-hidden />}
          title={t('personnel.appointmentsByPersonnel')}
          subtitle={
            appointments > 0 && t('personnel.appointmentsByPersonnelSubtitle', { total: toPersianDigits(appointments) })
          }
          isLoading={isLoading}
          hasData={hasDonutData(appointmentsByPersonnel)}
        >
          <DonutChart
            points={appointmentsByPersonnel}
            valueFormat="count"
            seriesName={t('personnel.appointmentsByPersonnel')}
            labelLookup={names}
          />
        </ReportCard>
      </div>
      <ReportCard
        icon={<ChartLine aria-hidden />}
        title={t('personnel.revenueTrend')}
        isLoading={isLoading}
        hasData={hasSeriesData(revenueOverTime)}
      >
        <LineSeriesChart chart={revenueOverTime} includeTime={isRangeOfHours(timeRange)} labelLookup={names} />
      </ReportCard>
      <ReportCard
        flush
        icon={<Medal aria-hidden />}
        title={t('personnel.leaderboard')}
        isLoading={isLoading}
        hasData={leaderboard.length > 0}
      >
        <ActionList
          showDividers
          items={leaderboard}
          getKey={({ personnelId }) => personnelId}
          renderItem={(entry) => <LeaderboardRow {...entry} />}
        />
      </ReportCard>
    </SectionGroup>
  )
}

/**
 * The number shown is the entry's own `rank`, not its place in the list, so reordering or cutting
 * the list would not renumber anyone. The tier is used twice, for the badge's colour and for its
 * text, so a new tier has to be known to both `tierBadgeVariant` and the texts.
 */
function LeaderboardRow({ rank, personnelName, revenue, tier }: LeaderboardEntry) {
  return (
    <ReportInsightRow
      icon={toPersianDigits(rank)}
      label={showName(personnelName)}
      value={formatPrice(revenue)}
      badge={<Badge variant={tierBadgeVariant(tier)}>{serverLabel('reports:personnel.tier', tier)}</Badge>}
    />
  )
}

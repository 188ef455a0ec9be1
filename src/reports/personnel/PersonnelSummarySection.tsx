/*
 * Turns the personnel statistics into one card, with the number of members in the lead and tiles
 * for revenue, completed appointments and the best member. The sums are worked out by
 * summarizePersonnel on each drawing; nothing is fetched here.
 */
import { Banknote, CalendarCheck, Trophy, UsersRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { PersonnelStatistics } from '@/shared/lib/api/openapi/records/reports'
import { Amount } from '@/ui/Amount'
import { ReportSummaryCard } from '../sections/ReportSummaryCard'
import { formatCount, NO_FIGURE } from '../sections/report-figures'
import { summarizePersonnel } from './personnel-figures'

interface PersonnelSummarySectionProps {
  isLoading?: boolean
  statistics?: PersonnelStatistics
}

/**
 * The loading fallback passes no statistics. The empty default then gives 0 members, 0 revenue, 0
 * completed appointments and no best member, where undefined would fail on being destructured.
 */
export function PersonnelSummarySection({ isLoading, statistics = {} }: PersonnelSummarySectionProps) {
  const { t } = useTranslation('reports')
  // The best member's name may be undefined or empty: `||` in the tile turns both into NO_FIGURE,
  // while `??` would let an empty name through.
  const { members, revenue, completed, topPerformer } = summarizePersonnel(statistics)
  return (
    <ReportSummaryCard
      icon={<UsersRound aria-hidden />}
      title={t('personnel.summaryTitle')}
      description={t('personnel.summaryDescription')}
      isLoading={isLoading}
      lead={{ label: t('personnel.activePersonnel'), value: formatCount(members) }}
      // A year's income is too long for a third of a phone.
      className="max-sm:*:first:col-span-2 sm:grid-cols-3"
      tiles={[
        { label: t('personnel.totalRevenue'), value: <Amount rials={revenue} />, icon: <Banknote />, tone: 'success' },
        { label: t('personnel.totalAppointments'), value: formatCount(completed), icon: <CalendarCheck /> },
        { label: t('personnel.topPerformer'), value: topPerformer || NO_FIGURE, icon: <Trophy />, tone: 'warning' },
      ]}
    />
  )
}

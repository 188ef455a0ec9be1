/*
 * Sums up a member's recent performance in three figures and links to the full report. The figures
 * come from one query over a period ending at the moment held in the shared context. Until a
 * report is there, each tile shows a dash, which keeps an unknown value apart from a real zero.
 */
import { Banknote, CalendarDays, ChevronLeft, Clock } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { formatNumber } from '@/shared/digits'
import { Amount } from '@/ui/Amount'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { usePersonnelDetail } from '../PersonnelDetailContext'
import { usePersonnelPerformance } from '../performance/personnel-performance.query'
import { personnelPerformancePath } from '../personnel-detail-paths'

export function OverviewPerformanceCard() {
  const { t } = useTranslation('personnel')
  const navigate = useNavigate()
  const { businessId, personnelId, openedAt } = usePersonnelDetail()
  // Only data is read, so a report that is loading and one that failed look the same here: both
  // leave report undefined.
  const { data: report } = usePersonnelPerformance(businessId, personnelId, { period: '30d', end: openedAt })
  // A report that has no row for her says that she had no visits; one that wasn't read says nothing.
  const { completedAppointments = 0, utilizationRate = 0, revenue = 0 } = report?.performance ?? {}
  const title = t('detail.overview.performanceTitle')
  // Each figure is guarded by report: without one the tile receives undefined and draws its dash,
  // while a report without a row gives the formatted zero. A utilization of 71.6 is rounded and
  // shown as 72 percent.
  return (
    <LabeledGroup label={title}>
      <Section flush>
        <fieldset aria-label={title} className="grid min-w-0 grid-cols-[1fr_1fr_minmax(max-content,2fr)] gap-3 p-card">
          <OverviewStatTile icon={<CalendarDays />} label={t('detail.stats.appointments')}>
            {report && formatNumber(completedAppointments)}
          </OverviewStatTile>
          <OverviewStatTile icon={<Clock />} label={t('detail.stats.utilization')}>
            {report && `${formatNumber(Math.round(utilizationRate))}٪`}
          </OverviewStatTile>
          <OverviewStatTile icon={<Banknote />} label={t('performance.revenue')}>
            {report && <Amount rials={revenue} />}
          </OverviewStatTile>
        </fieldset>
        <ActionListItem
          grouped
          size="sm"
          className="border-hairline border-t"
          title={t('detail.overview.viewFullReport')}
          titleClassName="text-accent-pressed"
          trailingIcon={<ChevronLeft aria-hidden />}
          onClick={() => navigate(personnelPerformancePath(personnelId))}
        />
      </Section>
    </LabeledGroup>
  )
}

/**
 * The dash replaces null and undefined only, because ?? lets a zero or an empty string through.
 */
function OverviewStatTile({ icon, label, children }: { icon: ReactNode; label: string; children: ReactNode }) {
  return (
    <p className="flex flex-col items-start">
      <span aria-hidden className="text-ink-3 [&_svg]:size-4.5 [&_svg]:stroke-[1.75]">
        {icon}
      </span>
      <span className="whitespace-nowrap font-bold text-ink text-title-2">{children ?? '—'}</span>
      <span className="text-ink-3 text-small">{label}</span>
    </p>
  )
}

/*
 * Draws the head of the dashboard: a greeting with the day and the business, and a card with three
 * figures for today. The figures and their click handlers come from the caller, while the names
 * are read from the account and workspace contexts. The card shows placeholders while loading, a
 * dash in each tile when there are no stats, and the numbers otherwise.
 */
import { Banknote, CalendarDays, Hourglass, Sun } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/session/account/AuthContext'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { toPersianDigits } from '@/shared/digits'
import { formatPrice } from '@/shared/money'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { FIGURES_LAYOUT, HERO_LAYOUT, MetricPlaceholders } from './DashboardHeroSkeleton'
import { DashboardMetricTile } from './DashboardMetricTile'
import type { DashboardStats } from './dashboard-rules'
import { GlassCard } from './GlassCard'

/** Stands for a figure that could not be read. */
const UNKNOWN = '—'

interface DashboardHeroProps {
  todayLabel: string
  /**
   * Goes before stats: while this is true the placeholders are drawn, whatever stats holds.
   */
  isLoading: boolean
  /** Null when today could not be read. */
  stats: DashboardStats | null
  /**
   * The three handlers are optional and reach their tiles unchanged, so a tile may get undefined.
   */
  onAppointmentsClick?: () => void
  onRemainingClick?: () => void
  onRevenueClick?: () => void
  tourReplay: ReactNode
}

/** Greets, and tells today in three figures. */
export function DashboardHero({ todayLabel, isLoading, stats, tourReplay, ...handlers }: DashboardHeroProps) {
  const { t } = useTranslation('dashboard')
  // The tiles test stats itself and not the single figure, so a day with 0 appointments shows a
  // zero and the dash is left for what isn't known.
  return (
    <section aria-label={t('hero.ariaLabel')} className={HERO_LAYOUT}>
      <Greeting todayLabel={todayLabel} tourReplay={tourReplay} />
      <GlassCard data-tour={TOUR_ANCHORS.dashboardToday} className={FIGURES_LAYOUT}>
        {isLoading ? (
          <MetricPlaceholders />
        ) : (
          <>
            <DashboardMetricTile
              label={t('hero.metrics.todayAppointments')}
              icon={<CalendarDays />}
              value={stats ? toPersianDigits(stats.todayAppointments) : UNKNOWN}
              onClick={handlers.onAppointmentsClick}
            />
            <DashboardMetricTile
              label={t('hero.metrics.todayRemaining')}
              icon={<Hourglass />}
              value={stats ? toPersianDigits(stats.todayRemainingAppointments) : UNKNOWN}
              onClick={handlers.onRemainingClick}
            />
            <DashboardMetricTile
              label={t('hero.metrics.todayRevenue')}
              icon={<Banknote />}
              value={stats ? <Price rials={stats.todayRevenue} /> : UNKNOWN}
              onClick={handlers.onRevenueClick}
            />
          </>
        )}
      </GlassCard>
    </section>
  )
}

function Greeting({ todayLabel, tourReplay }: Pick<DashboardHeroProps, 'todayLabel' | 'tourReplay'>) {
  const { t } = useTranslation(['dashboard', 'common'])
  const { user, sessionUser } = useAuth()
  const { businessMeta } = useWorkspace()
  // A name made only of spaces trims to an empty text, which ?? would accept. With || it falls
  // through to the session's name and from there to the general word for a user.
  const name = user?.name.trim() || sessionUser?.name?.trim() || t('common:userFallback')
  // Undefined without a workspace record and empty for a blank name; both lead to the subtitle
  // that names no business.
  const business = businessMeta?.name.trim()
  return (
    <div className="flex min-w-0 flex-col items-start gap-2 px-4">
      <GlassCard className="-ms-3 flex h-8 items-center gap-2 rounded-full px-2.75 text-caption text-ink-2">
        <Sun aria-hidden strokeWidth={1.75} className="size-4 text-waiting-solid" />
        {t('hero.todayBadge', { date: todayLabel })}
      </GlassCard>
      <div className="w-full min-w-0">
        <div className="flex items-center justify-between gap-3">
          <h2 className="min-w-0 font-bold text-ink text-title-2 wrap-anywhere">{t('hero.welcomeTitle', { name })}</h2>
          <span className="-me-2 flex shrink-0">{tourReplay}</span>
        </div>
        <p className="text-caption text-ink-2 wrap-anywhere">
          {business ? t('hero.contextSubtitleWithBusiness', { name: business }) : t('hero.contextSubtitleDefault')}
        </p>
      </div>
    </div>
  )
}

/** The unit is smaller than the amount and stays beside it. */
function Price({ rials }: { rials: number }) {
  // Cuts at the spaces: the first piece is the amount, and the rest is joined again, so that a
  // unit of several words stays whole. A text like "500 a b" gives "500" and "a b"; without a
  // space the unit is empty.
  const [amount, ...unit] = formatPrice(rials).split(' ')
  return (
    <>
      {amount} <span className="font-normal text-ink-3 text-small">{unit.join(' ')}</span>
    </>
  )
}

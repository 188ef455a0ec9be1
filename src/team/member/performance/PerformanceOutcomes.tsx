/*
 * Shows a member's visit outcomes as a ring chart with the total in its middle, and below it a row
 * of counters whose dots carry the ring's colours. Both are fed by one list of slices, built from
 * the performance record in the order of the outcomes. Without a record, or with a total of zero,
 * an empty state takes the place of both. The skeleton reuses the ring placeholder and the counter
 * grid, so the layout keeps its shape when the data arrives.
 */
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/shared/digits'
import { ChartEmptyState } from '@/ui/charts/ChartPlaceholders'
import { ChartView } from '@/ui/charts/ChartView'
import { getBaseChartOptions, mergeChartOptions } from '@/ui/charts/chart-options'
import { chartTheme } from '@/ui/charts/chart-theme'
import { renderSeriesTooltip } from '@/ui/charts/chart-tooltips'
import { Skeleton } from '@/ui/Skeleton'
import type { PersonnelPerformance } from './personnel-performance'

const PERFORMANCE_SLICE_COLORS = { completed: '#10b981', noShow: '#f59e0b', cancelled: '#f43f5e' }
/**
 * The order of the slices and of the counters. An entry has to fit `<entry>Appointments` in the
 * performance record, a colour above and a translation under `appointmentDonut`.
 */
const OUTCOMES = ['completed', 'noShow', 'cancelled'] as const

/**
 * Four columns: the total and the three outcomes.
 */
const COUNTERS = 'mt-2 grid grid-cols-4 gap-2'

/**
 * As high as the chart, 240 pixels at the usual root size of 16, so nothing below it moves when
 * the chart replaces it.
 */
const RING = (
  <div className="flex h-60 items-center justify-center">
    <Skeleton className="size-56 rounded-full" />
  </div>
)

interface Slice {
  name: string
  value: number
  color: string
}

/** How the member's visits ended: a ring, and the counts that are its legend. */
export function PerformanceOutcomes({ performance }: { performance: PersonnelPerformance | null }) {
  const { t } = useTranslation('personnel')
  // The chart's options depend on this list by identity. Built anew on every render, it would make
  // them be built anew as well.
  const slices = useMemo(
    () =>
      OUTCOMES.map((outcome) => ({
        name: t(`performance.appointmentDonut.${outcome}`),
        value: performance?.[`${outcome}Appointments`] ?? 0,
        color: PERFORMANCE_SLICE_COLORS[outcome],
      })),
    [performance, t],
  )
  const total = performance?.totalAppointments ?? 0
  // Stands after the hooks, which must run on every render. It also keeps the ring from dividing
  // by a total of zero.
  if (total <= 0) return <ChartEmptyState height={160} message={t('performance.appointmentDonut.empty')} />

  const all = { name: t('performance.appointmentDonut.centerLabel'), value: total, color: chartTheme.primary }
  return (
    <>
      <PerformanceAppointmentDonut slices={slices} total={total} />
      <ul className={COUNTERS}>
        {[all, ...slices].map(({ name, value, color }) => (
          <li key={name}>
            <span className="block font-bold text-ink text-title-2">{formatNumber(value)}</span>
            <span className="flex items-center gap-1.5 whitespace-nowrap text-ink-3 text-small">
              <span
                className="size-2 shrink-0 rounded-full forced-color-adjust-none"
                style={{ backgroundColor: color }}
              />
              {name}
            </span>
          </li>
        ))}
      </ul>
    </>
  )
}

function PerformanceAppointmentDonut({ slices, total }: { slices: readonly Slice[]; total: number }) {
  const { t } = useTranslation('personnel')
  const options = useMemo(() => {
    // Outcomes that didn't occur get no slice. The tooltip has to look up its index in this list,
    // not in `slices`: with 20 completed, 0 missed and 1 cancelled, index 1 is the cancelled one
    // here but the missed one there.
    const shown = slices.filter(({ value }) => value > 0)
    // Shares are rounded one by one and needn't add up to 100: 20, 1 and 1 of 22 give 91, 5 and 5.
    const describe = (value: number) => `${formatNumber(value)} (${formatNumber(Math.round((value * 100) / total))}٪)`
    const seriesName = t('performance.appointmentDonut.seriesName')
    return mergeChartOptions(getBaseChartOptions(), {
      height: 240,
      backgroundColor: 'transparent',
      description: seriesName,
      describePoint: ({ label, value }) => `${label}، ${describe(value)}`,
      tooltip: {
        trigger: 'item',
        // ECharts types the hovered point as one item or a list of them; `flat` takes both. An
        // index without a slice gives an empty tooltip.
        formatter: (hovered) => {
          const slice = shown[[hovered].flat()[0]?.dataIndex ?? 0]
          return slice ? renderSeriesTooltip(slice.name, [{ color: slice.color, value: describe(slice.value) }]) : ''
        },
      },
      series: [
        {
          type: 'pie',
          name: seriesName,
          radius: ['58%', '90%'],
          center: ['50%', '48%'],
          label: { show: false },
          itemStyle: { borderWidth: 0 },
          data: shown.map(({ name, value, color }) => ({ name, value, itemStyle: { color } })),
        },
      ],
    })
  }, [slices, total, t])
  // The text box leaves out the lowest 4%, which puts its middle at 48% of the height, where the
  // pie has its centre; change one with the other. It takes no pointer events, so hovering reaches
  // the chart beneath.
  return (
    <div className="relative">
      {/* Before the chart, so that its tooltip lies on top. */}
      <p className="pointer-events-none absolute inset-0 bottom-[4%] flex flex-col items-center justify-center">
        <span className="font-bold text-figure text-ink">{formatNumber(total)}</span>
        <span className="text-caption text-ink-3">{t('performance.appointmentDonut.centerLabel')}</span>
      </p>
      <ChartView options={options} placeholder={RING} />
    </div>
  )
}

export function PerformanceOutcomesSkeleton() {
  return (
    <div aria-hidden>
      {RING}
      <div className={COUNTERS}>
        {['total', ...OUTCOMES].map((counter) => (
          <Skeleton key={counter} className="h-13" />
        ))}
      </div>
    </div>
  )
}

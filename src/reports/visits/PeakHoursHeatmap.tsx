/*
 * Draws the peak hours as a heatmap, after turning the report's series into points and the
 * categories of both axes.
 */
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import type { SeriesChartData } from '@/shared/lib/api/openapi/records/reports'
import { buildHeatmapData } from '@/ui/charts/chart-data'
import { HeatmapChart } from '@/ui/charts/HeatmapChart'

/** More rows than a week has leave no room for numbers. */
const MAX_NUMBERED_ROWS = 7

export function PeakHoursHeatmap({ data }: { data: SeriesChartData | undefined }) {
  const { t } = useTranslation('reports')
  const heatmap = useMemo(() => buildHeatmapData(data, t), [data, t])
  // The cells carry numbers up to and including seven rows; with eight they are left out. Missing
  // data counts as 0 rows, and `emptyMessage` is there for that case.
  return (
    <HeatmapChart
      naked
      title={t('appointments.peakHours')}
      height={220}
      data={heatmap?.points}
      xCategories={heatmap?.xCategories}
      yCategories={heatmap?.yCategories}
      showValues={(heatmap?.yCategories.length ?? 0) <= MAX_NUMBERED_ROWS}
      unit={t('appointments.count')}
      emptyMessage={t('empty.noData')}
    />
  )
}

import { useTranslation } from 'react-i18next'
import { ChartEmptyState } from '@/ui/charts/ChartPlaceholders'
import { Section, type SectionProps } from '@/ui/Section'
import { ReportError, type ReportErrorProps } from './ReportQueryState'
import { ReportChartSkeleton } from './ReportSkeletons'

/** The state of the report from which a card takes its content. */
export type ReportSource = ReportErrorProps & { isError: boolean }

interface ReportCardProps extends Pick<SectionProps, 'icon' | 'title' | 'subtitle' | 'flush' | 'children'> {
  isLoading?: boolean
  hasData: boolean
  /** For a card whose report can fail while the others of its block are answered. */
  source?: ReportSource
}

/** About as high as a trend, a heatmap or a donut with its first names. */
const BODY_HEIGHT = 288

/** A chart or a list of a report. What could not be read is not "no data". */
export function ReportCard({ isLoading, hasData, source, children, ...section }: ReportCardProps) {
  const { t } = useTranslation('reports')
  if (isLoading) return <ReportChartSkeleton height={BODY_HEIGHT} />
  return (
    <Section {...section}>
      {hasData ? (
        children
      ) : source?.isError ? (
        <ReportError {...source} />
      ) : (
        <ChartEmptyState message={t('empty.noData')} height={160} />
      )}
    </Section>
  )
}

/** Two cards side by side where there is room. */
export const CARD_PAIR = 'grid grid-cols-1 gap-3 lg:grid-cols-2'

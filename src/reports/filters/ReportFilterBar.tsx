import { SlidersHorizontal } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Section } from '@/ui/Section'

interface ReportFilterBarProps {
  /** The filters' buttons. */
  children: ReactNode
  note?: string
}

export function ReportFilterBar({ children, note }: ReportFilterBarProps) {
  const { t } = useTranslation('reports')
  return (
    <Section
      flush
      icon={<SlidersHorizontal aria-hidden />}
      title={t('filters.title')}
      action={children}
      // The filters belong with the figures that they narrow, not a whole group's distance away.
      wrapperClassName="-mb-4"
    >
      {note && <p className="px-card py-2.5 text-caption text-ink-2">{note}</p>}
    </Section>
  )
}

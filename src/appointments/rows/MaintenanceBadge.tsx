/*
 * Draws a small teal badge with a timer and a translated label; a caller's classes come last, as
 * when a faded row passes `text-ink`.
 */
import { Timer } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { Badge } from '@/ui/Badge'

/** Marks a visit that follows up an earlier one. */
export function MaintenanceBadge({ className }: { className?: string }) {
  const { t } = useTranslation('appointments')
  return (
    <Badge variant="secondary" className={joinClassNames('border-teal/25 bg-surface text-teal', className)}>
      <Timer aria-hidden strokeWidth={2} />
      {t('maintenance.badge')}
    </Badge>
  )
}

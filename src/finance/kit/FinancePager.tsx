/*
 * Steps through a list one page at a time. The caller holds the page, counted from 1, and says
 * whether more follow, so no total is needed.
 */
import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/shared/digits'
import { Button } from '@/ui/Button'

interface FinancePagerProps {
  page: number
  hasMore: boolean
  onPageChange: (page: number) => void
  disabled?: boolean
}

/** Nothing where the first page is the only one. */
export function FinancePager({ page, hasMore, onPageChange, disabled }: FinancePagerProps) {
  const { t } = useTranslation('finance')
  if (page === 1 && !hasMore) return null
  // A button without a type submits the form around it, and turning a page must not do that.
  const step = { type: 'button', variant: 'outline', size: 'xs' } as const
  return (
    <div className="flex items-center justify-between gap-3">
      <Button {...step} disabled={disabled || page === 1} onClick={() => onPageChange(page - 1)}>
        {t('appointments.prev')}
      </Button>
      <span className="text-caption text-ink-3">{formatNumber(page)}</span>
      <Button {...step} disabled={disabled || !hasMore} onClick={() => onPageChange(page + 1)}>
        {t('appointments.next')}
      </Button>
    </div>
  )
}

import { RefreshCw } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '@/ui/Button'

interface CardFailureProps {
  message: string
  onRetry: () => void
  className?: string
}

/** One card could not be read; the others go on. */
export function CardFailure({ message, onRetry, className }: CardFailureProps) {
  const { t } = useTranslation('common')
  return (
    <div className={joinClassNames('flex items-center justify-between gap-3 px-3.75 py-3', className)}>
      <p className="min-w-0 text-caption text-ink-2">{message}</p>
      <Button variant="outline" size="sm" onClick={onRetry}>
        <RefreshCw aria-hidden />
        {t('connectionError.retry')}
      </Button>
    </div>
  )
}

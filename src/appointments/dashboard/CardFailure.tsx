/*
 * Draws a failure message beside a retry button for a card on the dashboard, and offers the button
 * by itself too.
 */
import { RefreshCw } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'

interface CardFailureProps {
  message: string
  onRetry: () => void
}

/** One card could not be read; the others go on. */
export function CardFailure({ message, onRetry }: CardFailureProps) {
  return (
    <div className="flex items-center justify-between gap-3 px-card py-3">
      <p className="min-w-0 text-caption text-ink-2">{message}</p>
      <CardRetryButton onRetry={onRetry} />
    </div>
  )
}

/**
 * The label comes from the common namespace, whereas the message beside it in CardFailure arrives
 * already translated by the caller, as in AttentionList.
 */
export function CardRetryButton({ onRetry }: Pick<CardFailureProps, 'onRetry'>) {
  const { t } = useTranslation('common')
  return (
    <Button variant="outline" size="sm" onClick={onRetry}>
      <RefreshCw aria-hidden />
      {t('connectionError.retry')}
    </Button>
  )
}

/*
 * Says that the connection failed, with a drawing, a title, a line of text and room for an action,
 * put together from the parts in `StateScreen`. Texts that the caller leaves out come from the
 * translations. The action is what the caller hands in as children, or else a retry button.
 */
import { RefreshCw } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '../Button'
import {
  Empty,
  EmptyContent,
  EmptyDescription,
  EmptyHeader,
  EmptyMedia,
  EmptyTitle,
  PAGE_STATE_HEIGHT,
  StateImage,
  type StateSize,
} from './StateScreen'

interface ConnectionErrorStateProps {
  title?: string
  /** Null or an empty text leaves the line out. */
  description?: string | null
  retryable?: boolean
  onRetry?: () => void
  isRetrying?: boolean
  retryLabel?: string
  /** Takes the place of the retry button. */
  children?: ReactNode
  className?: string
  size?: StateSize
}

export function ConnectionErrorState({
  title,
  description,
  retryable = true,
  onRetry,
  isRetrying = false,
  retryLabel,
  children,
  className,
  size = 'default',
}: ConnectionErrorStateProps) {
  const { t } = useTranslation('common')
  // Only undefined brings the standard text. Null and '' pass through, and the check below then
  // drops the line.
  const text = description === undefined ? t('connectionError.description') : description
  // Children win even over `retryable={false}`. As `??` skips just null and undefined, a child of
  // `false` counts as given: no retry button comes back, and the box for actions is left out.
  const action =
    children ??
    (retryable && onRetry && (
      <Button type="button" variant="outline" size="sm" disabled={isRetrying} onClick={() => onRetry()}>
        <RefreshCw aria-hidden className={isRetrying ? 'animate-spin' : undefined} />
        {isRetrying ? t('connectionError.retrying') : (retryLabel ?? t('connectionError.retry'))}
      </Button>
    ))
  // A title of nothing but blanks counts as missing; any other is shown untrimmed.
  return (
    <Empty className={joinClassNames(size === 'page' && PAGE_STATE_HEIGHT, size === 'compact' && 'py-5', className)}>
      <EmptyHeader>
        <EmptyMedia>
          <StateImage variant="connection-lost" size={size} />
        </EmptyMedia>
        <EmptyTitle>{title?.trim() ? title : t('connectionError.title')}</EmptyTitle>
        {text && <EmptyDescription>{text}</EmptyDescription>}
      </EmptyHeader>
      {action && <EmptyContent>{action}</EmptyContent>}
    </Empty>
  )
}

import { RefreshCw } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '../Button'

/** How it stands with the rows after those that show. */
export interface MoreRows {
  state: 'none' | 'offered' | 'loading' | 'failed'
  /** Asks for the next page, or again for the one that failed. */
  load: () => void
}

interface LoadMoreProps {
  more: MoreRows
  label: string
  failureText?: string
  retryLabel?: string
  /** `p-card` where the foot closes a flush card. */
  className?: string
}

/** The foot of a list that grows. A list whose next page failed never looks whole. */
export function LoadMore({ more: { state, load }, label, failureText, retryLabel, className }: LoadMoreProps) {
  const { t } = useTranslation('common')
  if (state === 'none') return null
  const hasFailed = state === 'failed'
  return (
    <div data-slot="load-more" className={joinClassNames('flex flex-col gap-2', className)}>
      {hasFailed && (
        <p role="alert" className="text-center text-caption text-danger">
          {failureText ?? t('connectionError.title')}
        </p>
      )}
      <Button type="button" variant="outline" loading={state === 'loading'} onClick={() => load()}>
        {hasFailed && <RefreshCw aria-hidden />}
        {hasFailed ? (retryLabel ?? t('connectionError.retry')) : label}
      </Button>
    </div>
  )
}

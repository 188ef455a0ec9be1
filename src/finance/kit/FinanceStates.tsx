/*
 * Shows what a finance page says when it has no content to show: empty, loading, failed or denied.
 * `FinanceLoaded` ties these to a query by handing `Loaded` the loading and failure views, and
 * renders its `children` with the data. The other components also serve by themselves where no
 * such query is at hand.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import type { Read } from '@/session/read-state'
import { Loaded } from '@/shell/page/Loaded'
import { Skeleton } from '@/ui/Skeleton'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { StateImage, type StateVariant } from '@/ui/screens/StateScreen'

interface FinanceEmptyStateProps {
  children: ReactNode
  action?: ReactNode
  /** For a state that is all its page shows. */
  image?: StateVariant
}

/**
 * The text sits in a paragraph, so it should be inline content; a button belongs in `action`,
 * which is placed outside it.
 */
export function FinanceEmptyState({ children, action, image }: FinanceEmptyStateProps) {
  return (
    <div className="flex flex-col items-center gap-4 px-4 py-8 text-center">
      {image && <StateImage variant={image} className="mt-12" />}
      <p className="text-body-2 text-ink-3">{children}</p>
      {action}
    </div>
  )
}

/** `children` are grey shapes of what comes, where the caller knows them. */
export function FinanceLoading({ children }: { children?: ReactNode }) {
  const { t } = useTranslation('finance')
  // The grey shapes say nothing to a screen reader, so a hidden text announces the loading.
  return (
    <div aria-busy aria-live="polite" className="flex flex-1 flex-col gap-3">
      <span className="sr-only">{t('loading')}</span>
      {children ?? (
        <>
          <Skeleton className="h-28 rounded-card" />
          <Skeleton className="h-16 rounded-card" />
        </>
      )}
    </div>
  )
}

/** The app's connection card in the words of the finance desk. */
export function FinanceErrorState({ onRetry }: { onRetry: () => unknown }) {
  // The null description leaves the title and the retry button to speak for themselves.
  const { t } = useTranslation('finance')
  return (
    <ConnectionErrorState
      size="compact"
      title={t('home.unable')}
      description={null}
      retryLabel={t('retry')}
      onRetry={onRetry}
    />
  )
}

export function FinanceDenied() {
  const { t } = useTranslation('finance')
  return <FinanceEmptyState image="access-denied">{t('denied')}</FinanceEmptyState>
}

interface FinanceLoadedProps<Data> {
  query: Read<Data>
  placeholder?: ReactNode
  /**
   * Undefined is ruled out, but null is not: a query whose data may be null has to handle it here.
   */
  children: (data: Exclude<Data, undefined>) => ReactNode
}

/** `Loaded` in the words of the finance desk. */
export function FinanceLoaded<Data>({ query, placeholder, children }: FinanceLoadedProps<Data>) {
  // `placeholder` may be left out: `FinanceLoading` then falls back to its two default blocks.
  return (
    <Loaded
      query={query}
      placeholder={<FinanceLoading>{placeholder}</FinanceLoading>}
      failure={(retry) => <FinanceErrorState onRetry={retry} />}
    >
      {children}
    </Loaded>
  )
}

/*
 * Picks one of two screens by `state`: a spinner with a line of text, or a connection notice with
 * a retry button. With `card` the notice is a small `Section`, otherwise a page-sized
 * `ConnectionErrorState`; both get the same button and the same two texts. No state is kept here,
 * so the caller has to say through `isRetrying` that a retry is under way.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '../Button'
import { Section } from '../Section'
import { Spinner } from '../Spinner'
import { ConnectionErrorState } from './ConnectionErrorState'
import { StateImage } from './StateScreen'

type BootstrapScreenProps =
  | { state: 'loading'; label?: string; className?: string }
  | {
      state: 'connection-issue'
      /** The small form for a page that has more to show. */
      card?: boolean
      onRetry?: () => void
      isRetrying?: boolean
      /** Replaces the classes of the outer box. */
      className?: string
    }

/** What the app shows before it knows whom it serves. */
export function BootstrapScreen(props: BootstrapScreenProps) {
  const { t } = useTranslation('common')
  if (props.state === 'loading') {
    return (
      <div
        role="status"
        className={props.className ?? 'flex min-h-svh flex-col items-center justify-center gap-3 text-center'}
      >
        <Spinner strokeWidth={1.75} className="size-7 text-accent" />
        <p className="text-body-2 text-ink-3">{props.label ?? t('bootstrap.loading')}</p>
      </div>
    )
  }

  // The return above has narrowed the union, so only the props of "connection-issue" are left to
  // read.
  const { card, onRetry, isRetrying = false, className } = props
  // Without `onRetry` the button still stands there, and a press does nothing.
  const retryButton = (
    <Button type="button" className={card ? 'w-full' : undefined} disabled={isRetrying} onClick={() => onRetry?.()}>
      {t(isRetrying ? 'bootstrap.retrying' : 'bootstrap.retry')}
    </Button>
  )
  if (card) {
    return (
      <Section
        icon={<StateImage variant="connection-lost" size="compact" className="w-16" />}
        title={t('bootstrap.connectionTitle')}
        subtitle={t('bootstrap.connectionDescription')}
      >
        {retryButton}
      </Section>
    )
  }
  // The button goes in as children, which take the place of the state's own one, so `onRetry`
  // isn't passed on.
  return (
    <div className={className ?? 'flex min-h-svh flex-col items-center justify-center'}>
      <ConnectionErrorState
        size="page"
        title={t('bootstrap.connectionTitle')}
        description={t('bootstrap.connectionDescription')}
      >
        {retryButton}
      </ConnectionErrorState>
    </div>
  )
}

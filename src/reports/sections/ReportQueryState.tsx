/*
 * Chooses what a block of a report shows from the state of its query: the loading fallback, the
 * content, an error with a retry, or an empty state. The order of the checks decides, as several
 * flags can be set at once.
 */
import type { ReactNode } from 'react'
import { Card } from '@/ui/Card'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { EmptyState } from '@/ui/screens/StateScreen'

export interface ReportErrorProps {
  onRetry: () => void
  isRetrying?: boolean
  errorTitle?: string
  errorDescription?: string
}

export function ReportError({ onRetry, isRetrying, errorTitle, errorDescription }: ReportErrorProps) {
  return (
    <ConnectionErrorState
      size="compact"
      title={errorTitle}
      description={errorDescription}
      onRetry={onRetry}
      isRetrying={isRetrying}
    />
  )
}

interface ReportQueryStateProps<Data> extends ReportErrorProps {
  isPending: boolean
  isError: boolean
  isFetching?: boolean
  data: Data | null | undefined
  loadingFallback: ReactNode
  emptyTitle: string
  emptyDescription?: string
  children: (data: Data) => ReactNode
}

/** One block of a report. Unlike a list, it shows no figures while newer ones are on their way. */
export function ReportQueryState<Data>(props: ReportQueryStateProps<Data>) {
  const { data, isPending, isFetching = false, isError, children } = props
  const hasData = data !== null && data !== undefined
  // `isPending` hides even data that is at hand, while `isFetching` does so only when there is
  // none, as in a retry after an error.
  if (isPending || (isFetching && !hasData)) return props.loadingFallback
  // This is reached with `isError` set too, so a failed refetch leaves earlier data in place. An
  // empty list or 0 counts as data.
  if (hasData) return children(data)
  return (
    <Card>
      {isError ? (
        <ReportError {...props} />
      ) : (
        <EmptyState size="compact" title={props.emptyTitle} description={props.emptyDescription} />
      )}
    </Card>
  )
}

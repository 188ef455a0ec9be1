import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { isUnreadable } from '@/session/query-helpers'
import { getReadState, type Read } from '@/session/read-state'
import { getApiErrorMessage, getHttpStatus } from '@/shared/lib/api/api-errors'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { AccessDeniedState, PAGE_STATE_HEIGHT, type StateSize } from '@/ui/screens/StateScreen'

type Reads = Read | readonly [Read, ...Read[]]

type DataOf<One, Absent = undefined> = One extends Read ? Exclude<One['data'], Absent> : never

/** One read gives its data, several give theirs in their order. */
type LoadedData<Query, Absent> = Query extends readonly [infer Subject, ...infer Others]
  ? [DataOf<Subject, Absent>, ...{ [Index in keyof Others]: DataOf<Others[Index]> }]
  : DataOf<Query, Absent>

interface LoadedProps<Query extends Reads, NotFound extends ReactNode> {
  query: Query
  placeholder: ReactNode
  /** Of the failure: `page` where it is all that the page shows, `compact` inside a card or a sheet. */
  size?: StateSize
  /** Other words for the connection card, or something else in its place. */
  failure?: { title?: string; description?: string | null } | ((retry: () => void) => ReactNode)
  /** Shows when the first query is answered with a 404 or with null. */
  notFound?: NotFound
  /** Shows for a 403, in place of the usual refusal. */
  forbidden?: ReactNode
  /** A 403 is told like any other failure, with its retry. */
  retriesRefusal?: boolean
  /** Shows while a query is switched off and has no data. */
  off?: ReactNode
  children: (data: LoadedData<Query, NotFound extends undefined ? undefined : null | undefined>) => ReactNode
}

/**
 * Shows the data as soon as there are any, and goes on showing them when a refresh fails. Without data it says why they
 * can't be had, and until that is known it shows the placeholder. So `children` never take what was not read for
 * "none".
 */
export function Loaded<const Query extends Reads, NotFound extends ReactNode = undefined>({
  query,
  placeholder,
  size,
  failure,
  notFound,
  forbidden,
  retriesRefusal = false,
  off,
  children,
}: LoadedProps<Query, NotFound>): ReactNode {
  const given: Reads = query
  const reads = 'refetch' in given ? [given] : given
  const retry = () => {
    for (const read of reads.filter(isUnreadable)) read.refetch()
  }
  const state = getReadState(reads, { notFound: notFound !== undefined, forbidden: forbidden !== undefined })
  switch (state === 'forbidden' && retriesRefusal ? 'unreadable' : state) {
    case 'notFound':
      return notFound
    case 'forbidden':
      return forbidden === undefined ? <Refusal reads={reads} size={size} /> : forbidden
    case 'unreadable':
      if (typeof failure === 'function') return failure(retry)
      return <ConnectionErrorState {...failure} size={size} onRetry={retry} />
    case 'loading':
      return placeholder
    case 'off':
      return off
    case 'ready': {
      // The checker can't follow that "ready" means that every read has its data.
      const data = 'refetch' in given ? given.data : given.map((read) => read.data)
      return children(data as Parameters<typeof children>[0])
    }
  }
}

/** Another try helps against a lost connection, not against a missing right. */
function Refusal({ reads, size }: { reads: readonly Read[]; size?: StateSize }) {
  const { t } = useTranslation('common')
  const refused = reads.find(({ error }) => getHttpStatus(error) === 403)
  return (
    <AccessDeniedState
      size={size}
      className={size === 'page' ? PAGE_STATE_HEIGHT : undefined}
      title={t('permissionDenied.title')}
      description={getApiErrorMessage(refused?.error, '')}
    />
  )
}

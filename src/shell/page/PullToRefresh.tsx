/*
 * Lets a pull on a mobile screen read the page's data anew. `usePullToRefresh` supplies the
 * distance and the phase, which size the spinner's strip and push the content down; its
 * `onRefresh` is the function from `useRefreshPage`, which refetches the active queries. The strip
 * lies over the content and takes no touches.
 */
import { onlineManager, useQueryClient } from '@tanstack/react-query'
import { LoaderCircle } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { isUnresolvedAppointmentsKey, UNRESOLVED_APPOINTMENTS_QUERY_KEY } from '@/session/query-keys'
import { joinClassNames } from '@/shared/class-names'
import { useIsMobile } from '@/ui/device/use-is-mobile'
import { useToast } from '@/ui/toasts/toast'
import { preparePageRefresh } from './page-refresh'
import { usePullToRefresh } from './use-pull-to-refresh'

const REFRESHING_PX = 40
/**
 * A pull of 28 px shows the spinner at half strength, 28 / 56; from 56 px on it is fully opaque.
 */
const OPAQUE_PX = 56

/** Reads anew whatever is on the screen; a single failure counts. */
function useRefreshPage() {
  const { t } = useTranslation('common')
  const cache = useQueryClient()
  const { showError } = useToast()
  return async () => {
    // Offline the cache puts its questions off and reports no failure.
    if (!onlineManager.isOnline()) return void showError(t('pullToRefresh.error'))
    // Has to come before the refetch: a page may change its query keys here, and the cache must
    // find the new ones active.
    preparePageRefresh()
    try {
      // Three months of past visits come page by page, and nothing waits for them.
      const unresolved = { type: 'active', queryKey: UNRESOLVED_APPOINTMENTS_QUERY_KEY } as const
      // A failure here stays silent, since without `throwOnError` the promise swallows it.
      // `cancelRefetch: false`, here and below, joins a request already under way instead of
      // starting it over.
      void cache.invalidateQueries(unresolved, { cancelRefetch: false })
      // `throwOnError` makes the first failed query reject; by default the promise would resolve
      // and the toast below would not show.
      await cache.refetchQueries(
        { type: 'active', predicate: ({ queryKey }) => !isUnresolvedAppointmentsKey(queryKey) },
        { throwOnError: true, cancelRefetch: false },
      )
    } catch {
      showError(t('pullToRefresh.error'))
    }
  }
}

export function PullToRefresh({ children, className }: { children: ReactNode; className?: string }) {
  const { t } = useTranslation('common')
  const { containerRef, pullDistancePx, isRefreshing, isArmed } = usePullToRefresh({
    onRefresh: useRefreshPage(),
    enabled: useIsMobile(),
  })
  // While refreshing, the content rests at 40 px however far it was pulled; before that it follows
  // the finger's distance.
  const offset = isRefreshing ? REFRESHING_PX : pullDistancePx
  const isVisible = isRefreshing || pullDistancePx > 4
  return (
    <div ref={containerRef} data-pull-to-refresh="" className={joinClassNames('relative', className)}>
      <div
        aria-hidden={!isVisible}
        className="pointer-events-none absolute inset-x-0 top-0 z-10 flex items-center justify-center overflow-hidden"
        style={{
          height: isRefreshing ? Math.max(REFRESHING_PX, pullDistancePx) : pullDistancePx,
          opacity: isRefreshing ? 1 : Math.min(1, pullDistancePx / OPAQUE_PX),
        }}
      >
        <div
          role="status"
          aria-label={isRefreshing ? t('pullToRefresh.refreshing') : undefined}
          className="flex size-8 shrink-0 items-center justify-center rounded-full border border-line bg-surface"
        >
          <LoaderCircle
            aria-hidden
            strokeWidth={1.75}
            className={joinClassNames(
              'size-4.5',
              isArmed || isRefreshing ? 'animate-spin text-accent' : 'text-icon-faint',
            )}
          />
        </div>
      </div>
      <div
        className="flex min-w-0 flex-1 flex-col"
        style={{
          // No transform at rest: it would hold fixed parts of the page in place of the screen.
          translate: offset ? `0 ${offset}px` : undefined,
          transition: pullDistancePx && !isRefreshing ? 'none' : `translate ${isRefreshing ? 160 : 180}ms ease-out`,
        }}
      >
        {children}
      </div>
    </div>
  )
}

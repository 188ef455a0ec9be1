import { onlineManager } from '@tanstack/react-query'
import {
  type ComponentType,
  isValidElement,
  type ReactElement,
  type ReactNode,
  useCallback,
  useEffect,
  useState,
} from 'react'
import { matchRoutes, type RouteObject } from 'react-router'
import { reloadAfterRelease } from '@/shared/app-release'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import type { StateSize } from '@/ui/screens/StateScreen'
import { PageSkeleton } from './PageSkeleton'

type PageCode<Props> = ReturnType<typeof pageCode<Props>>

/** A page's module: asked for once, and again only after a failure. Null when it can't be had. */
function pageCode<Props>(load: () => Promise<ComponentType<Props>>) {
  let attempt: Promise<ComponentType<Props> | null> | undefined
  let loaded: ComponentType<Props> | undefined
  let isAwaited = false
  const preload = () => {
    attempt ??= load().then(
      (page) => {
        loaded = page
        return page
      },
      async () => {
        const wasAwaited = isAwaited
        attempt = undefined
        isAwaited = false
        if (wasAwaited) await reloadAfterRelease()
        return null
      },
    )
    return attempt
  }
  // The app starts anew only for a page that somebody waits for, also one whose preloading was under way.
  const request = () => {
    isAwaited = true
    return preload()
  }
  return { request, preload, getLoaded: () => loaded }
}

interface PageSlotProps<Props> {
  code: PageCode<Props>
  placeholder: ReactNode
  props: Props
  size: StateSize
}

/** The placeholder is no suspense fallback: React would keep that for 300 ms, however soon the code comes. */
function PageSlot<Props extends object>({ code, placeholder, props, size }: PageSlotProps<Props>) {
  const [Page, setPage] = useState<ComponentType<Props> | null | undefined>(code.getLoaded)
  const [isRetrying, setIsRetrying] = useState(false)
  useEffect(() => {
    void code.request().then((page) => setPage(() => page))
  }, [code])
  const retry = useCallback(async () => {
    setIsRetrying(true)
    const page = await code.request()
    setPage(() => page)
    setIsRetrying(false)
  }, [code])
  const isMissing = Page === null
  useEffect(() => {
    if (!isMissing) return
    return onlineManager.subscribe((isOnline) => {
      if (isOnline) void retry()
    })
  }, [isMissing, retry])
  if (Page === undefined) return placeholder
  if (Page === null) return <ConnectionErrorState size={size} isRetrying={isRetrying} onRetry={() => void retry()} />
  return <Page {...props} />
}

let pages = 0

/**
 * The way pages come into a route list; the code is fetched when the route first shows:
 * `{ path: '/profile', element: lazyPage(() => import('./ProfilePage').then((module) => module.ProfilePage)) }`.
 * The frame moves on at once and shows the placeholder in the page's place: give one that has the page's shape.
 */
export function lazyPage(load: () => Promise<ComponentType>, placeholder: ReactNode = <PageSkeleton />): ReactElement {
  pages += 1
  return <PageSlot key={pages} code={pageCode(load)} placeholder={placeholder} props={{}} size="page" />
}

/** As `lazyPage`, for a section of a page whose code comes later than the page's own. */
export function lazyPart<Props extends object>(load: () => Promise<ComponentType<Props>>, placeholder: ReactNode) {
  const code = pageCode(load)
  return (props: Props) => <PageSlot code={code} placeholder={placeholder} props={props} size="compact" />
}

/** Fetches the code of a page ahead of its first showing. */
export function preloadPage(page: ReactNode): void {
  if (isValidElement<PageSlotProps<object>>(page) && page.type === PageSlot) void page.props.code.preload()
}

export function preloadPages(routes: RouteObject[], paths: readonly string[]): void {
  for (const { route } of paths.flatMap((path) => matchRoutes(routes, path) ?? [])) preloadPage(route.element)
}

import { type ComponentType, isValidElement, type ReactElement, type ReactNode, Suspense, use, useState } from 'react'
import { matchRoutes, type RouteObject } from 'react-router'
import { reloadAfterRelease } from '@/shared/app-release'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import type { StateSize } from '@/ui/screens/StateScreen'
import { PageSkeleton } from './PageSkeleton'

type PageCode<Props> = ReturnType<typeof pageCode<Props>>

/** React reads a promise that is marked like this without waiting, so a page fetched ahead shows no placeholder. */
function markSettled<Value>(promise: Promise<Value>): Promise<Value> {
  void promise.then((value) => Object.assign(promise, { status: 'fulfilled', value }))
  return promise
}

/** A page's module: asked for once, and again only after a failure. Null when it can't be had. */
function pageCode<Props>(load: () => Promise<ComponentType<Props>>) {
  let attempt: Promise<ComponentType<Props> | null> | undefined
  let isAwaited = false
  const preload = () => {
    attempt ??= markSettled(
      load().catch(async () => {
        const wasAwaited = isAwaited
        attempt = undefined
        isAwaited = false
        if (wasAwaited) await reloadAfterRelease()
        return null
      }),
    )
    return attempt
  }
  // The app starts anew only for a page that somebody waits for, also one whose preloading was under way.
  const request = () => {
    isAwaited = true
    return preload()
  }
  return { request, preload }
}

interface PageContentProps<Props> {
  loading: Promise<ComponentType<Props> | null>
  props: Props
  size: StateSize
  isRetrying: boolean
  onRetry: () => void
}

function PageContent<Props extends object>({ loading, props, ...failure }: PageContentProps<Props>) {
  const Page = use(loading)
  return Page ? <Page {...props} /> : <ConnectionErrorState {...failure} />
}

interface PageSlotProps<Props> extends Pick<PageContentProps<Props>, 'props' | 'size'> {
  code: PageCode<Props>
  placeholder: ReactNode
}

function PageSlot<Props extends object>({ code, placeholder, ...content }: PageSlotProps<Props>) {
  const [loading, setLoading] = useState(code.request)
  const [isRetrying, setIsRetrying] = useState(false)
  // No transition: a tap that leads elsewhere would have to wait for its end.
  const retry = async () => {
    setIsRetrying(true)
    const next = code.request()
    await next
    setLoading(next)
    setIsRetrying(false)
  }
  return (
    <Suspense fallback={placeholder}>
      <PageContent {...content} loading={loading} isRetrying={isRetrying} onRetry={() => void retry()} />
    </Suspense>
  )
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

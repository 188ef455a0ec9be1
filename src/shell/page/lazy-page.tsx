import {
  type ComponentType,
  isValidElement,
  type ReactElement,
  type ReactNode,
  Suspense,
  use,
  useState,
  useTransition,
} from 'react'
import { ConnectionErrorState } from '@/ui/ConnectionErrorState'
import { reloadAfterRelease } from './app-release'
import { PageSkeleton } from './PageSkeleton'

type PageCode = ReturnType<typeof pageCode>

/** A page's module: asked for once, and again only after a failure. */
function pageCode(load: () => Promise<ComponentType>) {
  let attempt: Promise<ComponentType | null> | undefined
  const code = {
    Page: null as ComponentType | null,
    /** Null when it can't be had. */
    request() {
      attempt ??= code.retry()
      return attempt
    },
    retry() {
      attempt = load().then(
        (Page) => {
          code.Page = Page
          return Page
        },
        () => reloadAfterRelease().then(() => null),
      )
      return attempt
    },
  }
  return code
}

interface PageContentProps {
  code: PageCode
  loading: Promise<ComponentType | null>
  onRetry: () => Promise<unknown>
}

function PageContent({ code, loading, onRetry }: PageContentProps) {
  const [isRetrying, startRetry] = useTransition()
  const Page = code.Page ?? use(loading)
  if (Page) return <Page />
  const retry = () =>
    startRetry(async () => {
      await onRetry()
    })
  return <ConnectionErrorState size="page" isRetrying={isRetrying} onRetry={retry} />
}

interface PageSlotProps {
  code: PageCode
  placeholder: ReactNode
}

function PageSlot({ code, placeholder }: PageSlotProps) {
  const [loading, setLoading] = useState(code.request)
  const retry = () => {
    const next = code.retry()
    setLoading(next)
    return next
  }
  return (
    <Suspense fallback={placeholder}>
      <PageContent code={code} loading={loading} onRetry={retry} />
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
  return <PageSlot key={pages} code={pageCode(load)} placeholder={placeholder} />
}

/** Fetches the code of a route's element ahead of its first showing. */
export function preloadPage(element: ReactNode): void {
  if (isValidElement<PageSlotProps>(element) && element.type === PageSlot) void element.props.code.request()
}

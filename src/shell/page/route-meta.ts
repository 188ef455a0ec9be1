import { type Params, useLocation, useMatches, useParams } from 'react-router'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { isRecord } from '@/shared/record'
import type { AnyTextKey } from '@/texts'
import { sanitizeReturnPath } from '../places/auth-paths'
import type { RouteHandle } from './route-handle'

const DEFAULT_TITLE_KEY = 'common:appName' satisfies AnyTextKey

interface RouteMeta {
  title: AnyTextKey
  back?: string
  openedFrom?: readonly string[]
  showBottomNav: boolean
}

const isRouteHandle = (handle: unknown): handle is RouteHandle => isRecord(handle)

/** One handle for the page, of all that matched from the outermost route down. */
export function mergeRouteHandles(handles: readonly unknown[]): RouteHandle {
  return Object.assign({}, ...handles.filter(isRouteHandle))
}

/** A path with its parameters filled in; none at all when one is missing. */
function fillPathParams(template: string | undefined, params: Readonly<Params>): string | undefined {
  let isComplete = true
  const path = template?.replace(/:([a-z_]\w*)/gi, (_, name: string) => {
    isComplete &&= Boolean(params[name])
    return encodeURIComponent(params[name] ?? '')
  })
  return isComplete ? path : undefined
}

interface PageAddress {
  params: Readonly<Params>
  search: string
  hasBusiness: boolean
}

export function resolveRouteMeta(handle: RouteHandle, { params, search, hasBusiness }: PageAddress): RouteMeta {
  const named = handle.backSearchParam && new URLSearchParams(search).get(handle.backSearchParam)
  const withoutBusiness = hasBusiness ? undefined : fillPathParams(handle.backWithoutBusiness, params)
  return {
    title: handle.title ?? DEFAULT_TITLE_KEY,
    back: sanitizeReturnPath(named) ?? withoutBusiness ?? fillPathParams(handle.back, params),
    openedFrom: handle.openedFrom,
    showBottomNav: handle.showBottomNav ?? false,
  }
}

/** What the frame has to know of the page that shows. */
export function useRouteMeta(): RouteMeta {
  const handle = mergeRouteHandles(useMatches().map((match) => match.handle))
  const { search } = useLocation()
  const hasBusiness = useWorkspace().status === 'resolved'
  return resolveRouteMeta(handle, { params: useParams(), search, hasBusiness })
}

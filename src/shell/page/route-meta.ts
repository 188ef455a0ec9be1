import { type Params, useLocation, useMatches, useParams } from 'react-router'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { isRecord } from '@/shared/record'
import type { AnyTextKey } from '@/texts'
import { sanitizeReturnPath } from '../places/auth-paths'
import { mayOpen } from '../places/route-permissions'
import { SETTINGS_PATHS } from '../places/settings-paths'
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
  isClosed: (path: string) => boolean
}

export function resolveRouteMeta(handle: RouteHandle, address: PageAddress): RouteMeta {
  const { params, search, hasBusiness, isClosed } = address
  const named = handle.backSearchParam && new URLSearchParams(search).get(handle.backSearchParam)
  const withoutBusiness = hasBusiness ? undefined : fillPathParams(handle.backWithoutBusiness, params)
  const parent = sanitizeReturnPath(named) ?? withoutBusiness ?? fillPathParams(handle.back, params)
  return {
    title: handle.title ?? DEFAULT_TITLE_KEY,
    // Whoever may not see the parent has come by the menu.
    back: parent && isClosed(parent) ? SETTINGS_PATHS.root : parent,
    openedFrom: handle.openedFrom,
    showBottomNav: handle.showBottomNav ?? false,
  }
}

/** What the frame has to know of the page that shows. */
export function useRouteMeta(): RouteMeta {
  const handle = mergeRouteHandles(useMatches().map((match) => match.handle))
  const { search } = useLocation()
  const hasBusiness = useWorkspace().status === 'resolved'
  const { hasPermission, isLoading } = usePermissions()
  // Until her rights are known nothing is, or at a desk every arrow would come late.
  const isClosed = (path: string) => hasBusiness && !isLoading && !mayOpen(path, hasPermission)
  return resolveRouteMeta(handle, { params: useParams(), search, hasBusiness, isClosed })
}

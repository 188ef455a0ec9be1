import type { ReactNode } from 'react'
import { useLocation } from 'react-router'
import { useConnectivity } from '@/session/use-connectivity'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PageBusinessContext } from '@/session/workspace/use-business-id'
import { useWorkspaceStore } from '@/session/workspace.store'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import { PermissionDeniedPage } from '@/ui/screens/PermissionDeniedPage'
import { PageHold } from '../page/PageHold'
import { ConnectionCover, LoadingCover } from '../page/page-covers'
import { isBusinessOptionalPath } from '../places/auth-paths'
import { mayOpen } from '../places/route-permissions'

const REFUSALS = [403, 404]

/** Keeps members away from pages that they can't use; the service checks every call anyway. */
export function PermissionGuard({ children }: { children: ReactNode }) {
  const { pathname } = useLocation()
  const businessId = useWorkspaceStore((store) => store.currentBusinessId)
  const { hasPermission, permissions, isLoading, error, refresh } = usePermissions()
  const { isOnline } = useConnectivity()
  const isBusinessPage = !isBusinessOptionalPath(pathname)

  let cover: ReactNode = null
  if (isBusinessPage) {
    // Pages without a rule are built from the rights too: without them the dashboard would be empty, with no way on.
    const hasFailed = error !== null && permissions.length === 0 && !REFUSALS.includes(getHttpStatus(error) ?? 0)
    // Offline the question waits unsent, however long that takes.
    if (isLoading ? !isOnline : hasFailed) cover = <ConnectionCover onRetry={refresh} />
    else if (isLoading) cover = <LoadingCover />
  }
  if (!cover && !mayOpen(pathname, hasPermission)) return <PermissionDeniedPage />

  // A page of one business never lives on in another, with what was typed for the first.
  return (
    <PageHold key={isBusinessPage ? businessId : ''} cover={cover}>
      {isBusinessPage
        ? businessId && <PageBusinessContext value={businessId}>{children}</PageBusinessContext>
        : children}
    </PageHold>
  )
}

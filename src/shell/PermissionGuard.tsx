/*
 * Decides by the path, the current business and the member's permissions whether a page is shown,
 * covered or replaced. A refusal that is certain returns early, so the children aren't rendered.
 * While the answer is loading or couldn't be fetched, they are still handed to PageHold, together
 * with a cover.
 */
import { type ReactNode, useMemo } from 'react'
import { useLocation } from 'react-router'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { useWorkspaceStore } from '@/session/workspace/workspace.store'
import { getHttpStatus } from '@/shared/api-errors'
import { Container } from '@/ui/Container'
import { BootstrapScreen } from '@/ui/screens/BootstrapScreen'
import { PermissionDeniedPage } from '@/ui/screens/PermissionDeniedPage'
import { isBusinessOptionalPath } from './auth/auth-paths'
import { PageHold } from './page/PageHold'
import { findRoutePermissionRule, hasAnyPermission } from './route-permissions'

/**
 * An error with one of these statuses is an answer in itself: it leads to the refusal page, not to
 * the offer to try again.
 */
const REFUSALS = [403, 404]

/** Keeps members away from pages that they can't use; the service checks every call anyway. */
export function PermissionGuard({ children }: { children: ReactNode }) {
  const { pathname } = useLocation()
  const businessId = useWorkspaceStore((store) => store.currentBusinessId)
  const { hasPermission, permissions, isLoading, error, refresh } = usePermissions()
  const isBusinessPage = !isBusinessOptionalPath(pathname)

  const rule = useMemo(() => findRoutePermissionRule(pathname), [pathname])
  // A path without a rule is never refused.
  const isRefused = rule && !hasAnyPermission(rule.permission, hasPermission)
  // Permissions that are there in spite of an error still decide. An error without a status counts
  // as 0, which isn't a refusal, so the verdict stays open.
  const isUnknown = error && permissions.length === 0 && !REFUSALS.includes(getHttpStatus(error) ?? 0)
  if (!isLoading && isRefused && !isUnknown) return <PermissionDeniedPage />

  let cover: ReactNode = null
  if (isLoading && isBusinessPage) {
    cover = (
      <BootstrapScreen state="loading" className="flex min-h-[50svh] flex-col items-center justify-center gap-3" />
    )
  } else if (isRefused && isUnknown) {
    cover = (
      <Container>
        <BootstrapScreen state="connection-issue" className="flex flex-1 flex-col" onRetry={() => void refresh()} />
      </Container>
    )
  }
  // A page of one business never lives on in another, with what was typed for the first.
  return (
    <PageHold key={isBusinessPage ? businessId : ''} cover={cover}>
      {children}
    </PageHold>
  )
}

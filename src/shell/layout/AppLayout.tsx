import { type RefObject, useEffect, useRef } from 'react'
import { Outlet, useLocation, useNavigationType } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { joinClassNames } from '@/shared/class-names'
import { type AnyTextKey, i18n } from '@/texts'
import { ScrollToTop } from '@/ui/screens/ScrollToTop'
import { PermissionGuard } from '../gates/PermissionGuard'
import { SessionGate } from '../gates/SessionGate'
import { AppNavigation } from '../navigation/AppNavigation'
import { PullToRefresh } from '../page/PullToRefresh'
import { usePageTitleOverrideStore } from '../page/page-title.store'
import { useRouteMeta } from '../page/route-meta'
import { useDocumentTitle } from '../page/use-document-title'
import { useIsWideScreen } from '../page/use-is-wide-screen'
import { useMenuDrawer } from '../page/use-menu-drawer'
import { isWorkspacePath } from '../places/auth-paths'
import { Tours } from '../tours/Tours'
import { AppHeader } from './AppHeader'
import { BottomNavigation } from './BottomNavigation'
import { TopProgressBar, useGlobalLoading } from './TopProgressBar'

const isTextKey = (text: string): text is AnyTextKey => i18n.exists(text)

/** The title in the header, which the browser's tab repeats. */
function usePageTitle(routeTitle: AnyTextKey): string {
  const title = usePageTitleOverrideStore((store) => store.overrideKey) ?? routeTitle
  const text = isTextKey(title) ? i18n.t(title) : title
  useDocumentTitle(text)
  return text
}

/** Where the focus went with the last page, the new one's title takes it: a screen reader then says where it has come. */
function useTitleFocus(titleRef: RefObject<HTMLElement | null>, pathname: string) {
  // Nobody comes from another page to the one that the app opens with.
  const isStart = useRef(useNavigationType() === 'POP')
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new page asks for the focus
  useEffect(() => {
    if (isStart.current) {
      isStart.current = false
      return
    }
    // The last page's button in the header goes a moment after its page.
    queueMicrotask(() => {
      if (document.activeElement === document.body) titleRef.current?.focus({ preventScroll: true })
    })
  }, [titleRef, pathname])
}

/** The frame around every signed-in page. */
export function AppLayout() {
  const { canAccessApp } = useAuth()
  const { status } = useWorkspace()
  const { pathname } = useLocation()
  const isWide = useIsWideScreen()
  const isLoading = useGlobalLoading((store) => store.isLoading)
  const meta = useRouteMeta()
  const title = usePageTitle(meta.title)
  const titleRef = useRef<HTMLHeadingElement>(null)
  useTitleFocus(titleRef, pathname)

  const hasMenu = canAccessApp && status === 'resolved' && !isWorkspacePath(pathname)
  const awaitsMenu = status === 'loading' && !isWorkspacePath(pathname)
  const hasBottomBar = hasMenu && !isWide && meta.showBottomNav
  const menu = useMenuDrawer({ isAvailable: hasMenu && !isWide, isWide, titleRef })
  return (
    <div className="flex min-h-dvh">
      {hasMenu && (
        <AppNavigation pinned={isWide} open={menu.isOpen} onClose={menu.close} onCloseAutoFocus={menu.restoreFocus} />
      )}
      {/* The sidebar's place is kept from the start, or its coming would push the page aside. */}
      {awaitsMenu && isWide && <div className="w-(--sidebar-width) shrink-0 border-line border-e" />}
      <div
        data-scales-back=""
        className={joinClassNames(
          'flex min-w-0 flex-1 flex-col bg-canvas',
          hasBottomBar && '[--kavendo-page-bottom:var(--kavendo-bottom-nav-clearance)]',
        )}
      >
        <ScrollToTop />
        <TopProgressBar isLoading={isLoading} />
        <AppHeader
          title={title}
          titleRef={titleRef}
          menuOpen={menu.isOpen}
          onOpenMenu={hasMenu && !isWide && !hasBottomBar ? menu.open : undefined}
        />
        <main className="flex min-w-0 flex-1 flex-col">
          <PullToRefresh className="flex flex-1 flex-col">
            <SessionGate>
              <PermissionGuard>
                <Outlet />
                <Tours />
              </PermissionGuard>
            </SessionGate>
          </PullToRefresh>
        </main>
        {hasBottomBar && <BottomNavigation menuOpen={menu.isOpen} onOpenMenu={menu.open} />}
      </div>
    </div>
  )
}

/*
 * Wraps the router in the app's providers and puts off what the first drawing can do without. The
 * toasts, the changelog and the install prompt are drawn beside the router, inside the same
 * providers but outside its Suspense, so a page that is still loading does not replace them. Once
 * the first drawing is committed, one effect takes the splash away and another queues the
 * preloading of pages from the route table.
 */
import { DirectionProvider } from '@base-ui/react/direction-provider'
import { Suspense, useEffect, useLayoutEffect } from 'react'
import { RouterProvider } from 'react-router/dom'
import { AuthProvider } from '@/session/account/AuthContext'
import { QueryProvider } from '@/session/QueryProvider'
import { BookingSettingsProvider } from '@/session/salon/BookingSettingsContext'
import { PermissionsProvider } from '@/session/workspace/PermissionsContext'
import { WorkspaceProvider } from '@/session/workspace/WorkspaceContext'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { ChangelogDialog } from '@/shell/changelog/ChangelogDialog'
import { PwaInstallPrompt } from '@/shell/install/PwaInstallPrompt'
import { useLateModule, whenIdle } from '@/shell/page/late-module'
import { preloadPages } from '@/shell/page/lazy-page'
import { BootstrapScreen } from '@/ui/screens/BootstrapScreen'
import { StandingNotice } from '@/ui/toasts/StandingNotice'
import { ToastProvider, useWaitingToasts } from '@/ui/toasts/toast'
import { WaitingToasts } from '@/ui/toasts/WaitingToasts'
import { appRouter } from './router'
import { routes } from './routes'

/** Fetched once the phone is idle, so that they show without a wait. */
const LIKELY_PAGES = [
  '/dashboard',
  '/appointments',
  '/appointments/any-visit',
  '/appointments/create',
  '/customers',
  '/settings',
  '/profile',
  '/reports',
  '/personnel',
  '/personnel/invite',
  '/notifications',
  '/wallet',
  '/wallet/invoices',
  '/wallet/invoices/any-invoice',
  '/payment/checkouts/new',
  '/payment/result',
  '/settings/privacy',
  '/join/any-invitation',
]

const loadToaster = () => import('@/ui/toasts/AppToaster')

/** The first toast brings it along. */
function Toaster() {
  // With no toast waiting, isWanted is false; the first one turns it true. Until the module is
  // there, late is empty and WaitingToasts stands in.
  const late = useLateModule(loadToaster, { isWanted: useWaitingToasts().length > 0, hasStandIn: true })
  // Toaster is drawn outside RouterProvider, where useNavigate would throw, so it navigates
  // through the router object itself.
  return late ? <late.AppToaster onOpen={(path) => void appRouter.navigate(path)} /> : <WaitingToasts />
}

export function App() {
  // A layout effect runs before the browser paints, so the splash goes in the same frame in which
  // the app appears. StrictMode runs it twice in development: the second time the element is gone,
  // hence the "?.".
  useLayoutEffect(() => {
    document.getElementById('splash-screen')?.remove()
    if (!isPhoneShell()) return
    import('./launch-screen').then((module) => module.markLaunchScreenReady()).catch(() => {})
  }, [])
  // What whenIdle returns becomes this effect's cleanup, so it has to remain a function or
  // undefined.
  useEffect(() => whenIdle(() => preloadPages(routes, LIKELY_PAGES), 2000), [])
  return (
    <DirectionProvider direction="rtl">
      <QueryProvider>
        <AuthProvider>
          <WorkspaceProvider>
            <PermissionsProvider>
              <BookingSettingsProvider>
                <ToastProvider>
                  <Suspense fallback={<BootstrapScreen state="loading" />}>
                    <RouterProvider router={appRouter} />
                  </Suspense>
                  <StandingNotice />
                  <Toaster />
                  <ChangelogDialog />
                  <PwaInstallPrompt />
                </ToastProvider>
              </BookingSettingsProvider>
            </PermissionsProvider>
          </WorkspaceProvider>
        </AuthProvider>
      </QueryProvider>
    </DirectionProvider>
  )
}

import { DirectionProvider } from '@base-ui/react/direction-provider'
import { Suspense, useEffect, useLayoutEffect } from 'react'
import { RouterProvider } from 'react-router/dom'
import { AuthProvider } from '@/session/AuthContext'
import { BookingSettingsProvider } from '@/session/BookingSettingsContext'
import { ConnectivityProvider } from '@/session/ConnectivityContext'
import { PermissionsProvider } from '@/session/PermissionsContext'
import { QueryProvider } from '@/session/QueryProvider'
import { WorkspaceProvider } from '@/session/WorkspaceContext'
import { captureReferralCode } from '@/shell/referral/pending-referral-code'
import { BootstrapScreen } from '@/ui/BootstrapScreen'
import { AppToaster, ToastProvider } from '@/ui/toast'
import { markLaunchScreenReady } from './launch-screen'
import { appRouter } from './router'

export function App() {
  useLayoutEffect(() => {
    document.getElementById('splash-screen')?.remove()
    markLaunchScreenReady()
  }, [])
  useEffect(() => captureReferralCode(window.location), [])
  return (
    <DirectionProvider direction="rtl">
      <QueryProvider>
        <AuthProvider>
          <ConnectivityProvider>
            <WorkspaceProvider>
              <PermissionsProvider>
                <BookingSettingsProvider>
                  <ToastProvider>
                    <Suspense fallback={<BootstrapScreen state="loading" />}>
                      <RouterProvider router={appRouter} />
                    </Suspense>
                    <AppToaster />
                  </ToastProvider>
                </BookingSettingsProvider>
              </PermissionsProvider>
            </WorkspaceProvider>
          </ConnectivityProvider>
        </AuthProvider>
      </QueryProvider>
    </DirectionProvider>
  )
}

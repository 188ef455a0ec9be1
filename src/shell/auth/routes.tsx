import { Navigate } from 'react-router'
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { BootstrapScreen } from '@/ui/screens/BootstrapScreen'
import { AUTH_ROUTES } from '../places/auth-paths'
import { LogoutScreen } from './LogoutScreen'

// One element for all of them, so that the page stays while its steps change the address.
const signInPage = lazyPage(
  () => import('./SignInPage').then((module) => module.SignInPage),
  <BootstrapScreen state="loading" />,
)

const SIGN_IN_PATHS = Object.values(AUTH_ROUTES).filter((path) => path !== AUTH_ROUTES.logout)

const OLD_ADDRESSES = {
  '/auth/otp': AUTH_ROUTES.signInOtp,
  '/auth/new-password': AUTH_ROUTES.resetPassword,
  '/auth/profile': AUTH_ROUTES.completeProfile,
  '/auth/setup': AUTH_ROUTES.signIn,
}

/** Under the sign-in layout. */
export const SIGN_IN_ROUTES: AppRoute[] = [
  ...SIGN_IN_PATHS.map((path) => ({ path, element: signInPage })),
  // Comes with the app: who signs out while the line is down must not wait for code.
  { path: AUTH_ROUTES.logout, element: <LogoutScreen /> },
  ...Object.entries(OLD_ADDRESSES).map(([path, to]) => ({ path, element: <Navigate to={to} replace /> })),
]

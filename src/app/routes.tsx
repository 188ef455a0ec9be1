/*
 * Gathers the route lists of the areas into the one table from which the router is created and
 * pages are preloaded. Routes without a path add nothing to an address: they only put a layout, a
 * boundary or the last error screen around their children. A drawing error goes to the nearest
 * boundary above it and reaches the outer errorElement only if none catches it. The join and
 * referral lists stand outside both layouts, so they get neither frame nor boundary from here.
 * React Router ranks matches by how specific they are, so "*" wins only when nothing else fits,
 * wherever it stands in the list.
 */
import type { ReactNode } from 'react'
import { Navigate, type RouteObject, useLocation } from 'react-router'
import { DASHBOARD_ROUTES } from '@/appointments/dashboard/routes'
import { APPOINTMENT_ROUTES } from '@/appointments/routes'
import { NOTIFICATION_SETTINGS_ROUTES } from '@/business/notifications/routes'
import { PAYMENT_ROUTES } from '@/business/payment-routes'
import { BUSINESS_PROFILE_ROUTES } from '@/business/profile/routes'
import { WEBSITE_ROUTES } from '@/business/website/routes'
import { FEEDBACK_ROUTES } from '@/customers/feedback/routes'
import { CUSTOMER_ROUTES } from '@/customers/routes'
import { SMS_ROUTES } from '@/customers/sms-routes'
import { FINANCE_ROUTES } from '@/finance/routes'
import { REPORT_ROUTES } from '@/reports/routes'
import { ACCOUNT_ROUTES } from '@/shell/account/routes'
import { SIGN_IN_ROUTES } from '@/shell/auth/routes'
import { JOIN_ROUTES } from '@/shell/join/routes'
import { AppLayout } from '@/shell/layout/AppLayout'
import { AuthLayout } from '@/shell/layout/AuthLayout'
import { NOTIFICATION_ROUTES } from '@/shell/notifications/routes'
import { ErrorBoundary, ErrorBoundaryFallback } from '@/shell/page/ErrorBoundary'
import { NotFoundPage } from '@/shell/page/NotFoundPage'
import { AUTH_ROUTES, DEFAULT_POST_AUTH_PATH } from '@/shell/places/auth-paths'
import { INVITE_FRIENDS_ROUTES, REFERRAL_LANDING_ROUTES } from '@/shell/referral/routes'
import { SETTINGS_ROUTES } from '@/shell/settings/routes'
import { TICKET_ROUTES } from '@/shell/tickets/routes'
import { WORKSPACE_ROUTES } from '@/shell/workspace/routes'
import { HOURS_ROUTES } from '@/team/hours/routes'
import { TEAM_ROUTES } from '@/team/routes'
import { SERVICE_ROUTES } from '@/team/services/routes'

/**
 * Gives the bare "/auth" address somewhere to go, as it has no page of its own. It is a component
 * and not a plain Navigate element in the table because the query is known only while drawing,
 * through useLocation.
 */
function AuthIndexRedirect() {
  // The query is carried over: "/auth?a=1" leads to the sign-in path with "?a=1", while a hash is
  // dropped. With replace, Back does not land on "/auth" again, which would only send the visitor
  // forward once more.
  return <Navigate to={{ pathname: AUTH_ROUTES.signIn, search: useLocation().search }} replace />
}

/** The router draws them all in one place: without keys, a boundary that has failed would stay for the next route. */
const bounded = (key: string, element: ReactNode) => <ErrorBoundary key={key}>{element}</ErrorBoundary>

/** Every address of the app. Each area keeps its own list; this table only gathers them. */
export const routes: RouteObject[] = [
  {
    // What no boundary below has caught ends here, in place of the router's own English page.
    errorElement: <ErrorBoundaryFallback onReset={() => window.location.reload()} />,
    children: [
      {
        element: bounded('app', <AppLayout />),
        children: [
          { path: '/', element: <Navigate to={DEFAULT_POST_AUTH_PATH} replace /> },
          ...DASHBOARD_ROUTES,
          ...WORKSPACE_ROUTES,
          ...SETTINGS_ROUTES,
          ...BUSINESS_PROFILE_ROUTES,
          ...WEBSITE_ROUTES,
          ...NOTIFICATION_SETTINGS_ROUTES,
          ...ACCOUNT_ROUTES,
          ...TICKET_ROUTES,
          ...NOTIFICATION_ROUTES,
          ...INVITE_FRIENDS_ROUTES,
          ...APPOINTMENT_ROUTES,
          ...FINANCE_ROUTES,
          ...PAYMENT_ROUTES,
          ...TEAM_ROUTES,
          ...SERVICE_ROUTES,
          ...HOURS_ROUTES,
          ...CUSTOMER_ROUTES,
          ...FEEDBACK_ROUTES,
          ...SMS_ROUTES,
          ...REPORT_ROUTES,
        ],
      },
      { path: '/auth', element: <AuthIndexRedirect /> },
      { element: bounded('sign-in', <AuthLayout />), children: SIGN_IN_ROUTES },
      ...JOIN_ROUTES,
      ...REFERRAL_LANDING_ROUTES,
      { path: '*', element: bounded('not-found', <NotFoundPage />) },
    ],
  },
]

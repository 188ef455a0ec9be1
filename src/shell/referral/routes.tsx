/*
 * Declares the invite page and the landing for a shared link. The landing shows nothing of its
 * own: /r/A redirects to the sign-in path with ?ref=A.
 */
import { Navigate, useParams } from 'react-router'
import { lazyPage } from '../page/lazy-page'
import type { AppRoute } from '../page/route-handle'
import { AUTH_ROUTES } from '../places/auth-paths'
import { SETTINGS_PATHS } from '../places/settings-paths'

function ReferralLanding() {
  // A missing or blank code gives an empty search, so sign-in opens without a ref.
  const code = useParams().code?.trim()
  return (
    <Navigate replace to={{ pathname: AUTH_ROUTES.signIn, search: code ? `?ref=${encodeURIComponent(code)}` : '' }} />
  )
}

export const INVITE_FRIENDS_ROUTES: AppRoute[] = [
  {
    path: SETTINGS_PATHS.inviteFriends,
    element: lazyPage(() => import('./InviteFriendsPage').then((module) => module.InviteFriendsPage)),
    handle: { title: 'referral:title', back: SETTINGS_PATHS.root },
  },
]

/** The link that a colleague is sent; it stands outside of both layouts. */
export const REFERRAL_LANDING_ROUTES: AppRoute[] = [{ path: '/r/:code?', element: <ReferralLanding /> }]

/*
 * Ends the session when the screen mounts, shows a loading state meanwhile, and then goes to the
 * sign-in address built from the current search.
 */
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation, useNavigate } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { BootstrapScreen } from '@/ui/screens/BootstrapScreen'
import { buildSignInUrlFromSearch } from '../places/auth-paths'

/** Signs out as soon as it shows. */
export function LogoutScreen() {
  const { t } = useTranslation('auth')
  const { logout } = useAuth()
  const navigate = useNavigate()
  const { search } = useLocation()
  const hasBegun = useRef(false)
  useEffect(() => {
    // The effect runs again when one of its dependencies changes, and twice on mount in React's
    // strict mode during development. The ref lets only the first run sign out.
    if (hasBegun.current) return
    hasBegun.current = true
    // Replaces the entry in the history, so that going back doesn't land here and sign out again.
    void logout().then(() => navigate(buildSignInUrlFromSearch(search), { replace: true }))
  }, [logout, navigate, search])
  return (
    <BootstrapScreen
      state="loading"
      label={t('logout.loading')}
      className="flex min-h-[40svh] flex-1 flex-col items-center justify-center gap-3 text-center"
    />
  )
}

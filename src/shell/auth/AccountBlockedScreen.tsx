/*
 * Tells users why their account is blocked and offers two ways on, a mail to support or signing
 * out. Title and description are looked up by the reason, so a new AccountBlockReason needs its
 * own pair of texts under accountBlocked.
 */
import { Mail, TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import type { AccountBlockReason } from '@/session/account/session-state'
import { appConfig } from '@/shared/app-config'
import { Button } from '@/ui/Button'
import { AuthPageFrame } from '@/ui/screens/AuthPageFrame'
import { AUTH_ROUTES } from '../places/auth-paths'

export function AccountBlockedScreen({ reason }: { reason: AccountBlockReason }) {
  const { t } = useTranslation('auth')
  // Signing out goes through a route and not a call made here. With replace this screen leaves the
  // history, so going back does not land on it again.
  const navigate = useNavigate()
  return (
    <AuthPageFrame
      title={t(`accountBlocked.${reason}.title`)}
      description={t(`accountBlocked.${reason}.description`)}
      icon={<TriangleAlert aria-hidden />}
      iconVariant="contained"
      iconColor="rose"
    >
      <div className="flex flex-col gap-2">
        <Button asChild size="lg" className="w-full">
          <a href={`mailto:${appConfig.publicSite.supportEmail}`}>
            <Mail aria-hidden />
            {t('accountBlocked.contactSupport')}
          </a>
        </Button>
        <Button
          variant="ghost"
          size="lg"
          className="w-full"
          onClick={() => void navigate(AUTH_ROUTES.logout, { replace: true })}
        >
          {t('accountBlocked.signOut')}
        </Button>
      </div>
    </AuthPageFrame>
  )
}

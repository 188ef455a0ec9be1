/*
 * Turns the account status into a banner, or into nothing for an active account. A pending profile
 * gets a warning with a link to finish it; any other status gets a danger card whose texts are
 * looked up by the status itself.
 */
import { TriangleAlert, UserRoundPen } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { UserStatus } from '@/shared/lib/api/openapi/enumerations'
import type { UserProfile } from '@/shared/lib/api/openapi/records/account'
import { AlertCard } from '@/ui/AlertCard'
import { Button } from '@/ui/Button'
import { AUTH_ROUTES } from '../places/auth-paths'

/** Says what is wrong with the account, if anything. */
export function ProfileStatusBanner({ profile: { status } }: { profile: UserProfile }) {
  const { t } = useTranslation('profile')
  if (status === UserStatus.PendingProfile) {
    return (
      <AlertCard
        role="status"
        variant="warning"
        icon={<UserRoundPen />}
        title={t('banners.pendingProfile.title')}
        description={t('banners.pendingProfile.description')}
        action={
          <Button asChild variant="outline" size="sm">
            <Link to={AUTH_ROUTES.completeProfile}>{t('banners.pendingProfile.action')}</Link>
          </Button>
        }
      />
    )
  }
  if (status === UserStatus.Active) return null
  // Neither pending nor active gets this far. The status is part of the text key, so suspended
  // reads banners.suspended.title, and a new status needs texts under its exact value.
  return (
    <AlertCard
      role="alert"
      variant="danger"
      icon={<TriangleAlert />}
      title={t(`banners.${status}.title`)}
      description={t(`banners.${status}.description`)}
    />
  )
}

/*
 * Renders a banner with a link to the invite page, fed by the referral query. Name and description
 * come from the campaign, and a blank one falls back to translated text.
 */
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useMyReferral } from '@/session/shared-queries'
import { Button } from '@/ui/Button'
import { InviteFriendsIllustration } from '@/ui/illustrations/InviteFriendsIllustration'
import { SETTINGS_PATHS } from '../places/settings-paths'

/** Shows while a campaign runs. */
export function ReferralPromotionBanner() {
  const { t } = useTranslation('settings')
  const titleId = useId()
  const { data, isError } = useMyReferral()
  // An error hides the banner even if older data is still held. While nothing has loaded, data is
  // undefined and the optional chain hides it too, so the markup below can read data without a
  // check.
  if (isError || !data?.hasActiveCampaign) return null
  return (
    <section
      aria-labelledby={titleId}
      className="flex items-center gap-3 rounded-card border border-fuchsia/15 bg-fuchsia-tint p-card"
    >
      <InviteFriendsIllustration className="size-12 sm:size-16" />
      <div className="min-w-0 flex-1">
        <h2 id={titleId} className="font-semibold text-body-2">
          {data.campaignName?.trim() || t('promotionSection.title')}
        </h2>
        <p className="text-caption text-ink-2">
          {data.campaignDescription?.trim() || t('promotionSection.description')}
        </p>
      </div>
      <Button asChild size="xs" variant="outline">
        <Link to={SETTINGS_PATHS.inviteFriends}>{t('promotionSection.cta')}</Link>
      </Button>
    </section>
  )
}

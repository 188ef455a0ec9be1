/*
 * Draws the head of the profile page: an avatar, the display name, a badge and, where there is
 * one, the e-mail address. It holds no state and shows whatever profile it is handed, so a change
 * appears as soon as the caller passes a new one.
 */
import { Mail, UserRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { UserProfile } from '@/shared/lib/api/openapi/records/account'
import { Avatar } from '@/ui/Avatar'
import { getInitials } from '@/ui/avatar-choice'
import { Badge } from '@/ui/Badge'
import { formatProfileDisplayName } from '../credentials/profile-names'

export function ProfileHero({ profile }: { profile: UserProfile }) {
  const { t } = useTranslation('profile')
  // Empty initials are falsy, so the avatar then gets the person icon. A null or empty e-mail
  // drops its whole line.
  return (
    <section aria-label={t('hero.statsTitle')} className="flex items-center gap-4 px-4">
      <Avatar size="lg" fallback={getInitials(profile.name) || <UserRound aria-hidden strokeWidth={1.75} />} />
      <div className="flex min-w-0 flex-col items-start gap-1">
        <h2 className="font-bold text-ink text-title-2 wrap-anywhere">{formatProfileDisplayName(profile)}</h2>
        <Badge variant="secondary">
          <UserRound aria-hidden />
          {t('hero.badge')}
        </Badge>
        {profile.email && (
          <p className="flex max-w-full items-center gap-1.5 text-caption text-ink-3">
            <Mail aria-hidden strokeWidth={1.75} className="size-4 shrink-0" />
            <span dir="ltr" className="truncate font-latin">
              {profile.email}
            </span>
          </p>
        )}
      </div>
    </section>
  )
}

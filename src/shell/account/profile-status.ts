/*
 * Maps an account status to its label, its badge variant and whether the profile can be edited.
 * The label and badge functions accept any string, null or undefined and end in a default, so a
 * status outside the enum still shows something. The security page has wording of its own, looked
 * up by the status in the privacy texts.
 */
import '@/texts/privacy'
import { UserStatus } from '@/shared/lib/api/openapi/enumerations'
import type { UserProfile } from '@/shared/lib/api/openapi/records/account'
import { i18n } from '@/texts'
import { serverLabel } from '@/texts/server-label'
import type { BadgeVariant } from '@/ui/Badge'

type Status = UserStatus | string | null | undefined

export function getUserStatusLabel(status: Status): string {
  switch (status) {
    case UserStatus.Active:
      return i18n.t('profile:status.active')
    case UserStatus.PendingProfile:
      return i18n.t('profile:status.pendingProfile')
    case UserStatus.Suspended:
      return i18n.t('profile:status.suspended')
    case UserStatus.Deleted:
      return i18n.t('profile:status.deleted')
    default:
      return i18n.t('profile:status.unknown')
  }
}

export function getUserStatusBadgeVariant(status: Status): BadgeVariant {
  switch (status) {
    case UserStatus.Active:
      return 'success'
    case UserStatus.PendingProfile:
      return 'secondary'
    case UserStatus.Suspended:
    case UserStatus.Deleted:
      return 'destructive'
    default:
      return 'outline'
  }
}

type ProfileStatus = Pick<UserProfile, 'status'> | null | undefined

/**
 * Not the plain opposite of isProfileReadOnly: for an unknown status or no profile both are false,
 * so editing is off and the read-only notice does not appear either.
 */
export const canEditProfile = (profile: ProfileStatus): boolean =>
  profile?.status === UserStatus.Active || profile?.status === UserStatus.PendingProfile

export const isProfileReadOnly = (profile: ProfileStatus): boolean =>
  profile?.status === UserStatus.Suspended || profile?.status === UserStatus.Deleted

/** In the words of the security page. */
export const getAccountActivityStatusLabel = (status: Status): string =>
  serverLabel('privacy:accountActivity.status', status ?? '', i18n.t('privacy:accountActivity.unknown'))

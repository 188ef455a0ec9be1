/*
 * Draws one person of the team as a clickable row with initials, title, phone number and badges.
 * Who is the owner and who is the current user is decided by the parent, while the active state
 * comes from a hook called here for each row.
 */
import { ChevronLeft } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { getPersonnelInitials, getPersonnelTitle } from '@/session/salon/personnel-names'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { toPersianDigits } from '@/shared/digits'
import type { BusinessPersonnel } from '@/shared/lib/api/openapi/records/personnel'
import { Avatar } from '@/ui/Avatar'
import { Badge } from '@/ui/Badge'
import { ActionListItem } from '@/ui/lists/ActionList'
import { useAwaitedMember } from '../member/use-awaited-member'

interface PersonnelListRowProps {
  personnel: BusinessPersonnel
  isOwner: boolean
  isCurrentUser: boolean
  onClick: () => void
}

export function PersonnelListRow({ personnel, isOwner, isCurrentUser, onClick }: PersonnelListRowProps) {
  const { t } = useTranslation('personnel')
  // Taken from the hook and not from the record itself, so the badge follows what the hook
  // reports.
  const { isActive } = useAwaitedMember(useBusinessId(), personnel)
  const title = getPersonnelTitle(personnel)
  // The member's record goes before the owner's. A blank number trims to '' and shows no subtitle,
  // and neither does a number that already serves as the title.
  const phone = (personnel.member ?? personnel.owner)?.phone?.trim()
  return (
    <ActionListItem
      grouped
      title={title}
      subtitle={phone && phone !== title && <bdi dir="ltr">{toPersianDigits(phone)}</bdi>}
      leadingVisual="media"
      leadingIcon={<Avatar aria-hidden fallback={getPersonnelInitials(personnel)} />}
      badge={
        (isOwner || isCurrentUser || !isActive) && (
          <span className="flex gap-1">
            {isOwner && <Badge variant="gold">{t('roles.owner')}</Badge>}
            {isCurrentUser && <Badge variant="teal">{t('list.youBadge')}</Badge>}
            {!isActive && <Badge variant="outline">{t('status.inactive')}</Badge>}
          </span>
        )
      }
      trailingIcon={<ChevronLeft aria-hidden />}
      onClick={onClick}
    />
  )
}

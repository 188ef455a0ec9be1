/*
 * Shows the status and the id of an account, neither of which can be edited here. The look and the
 * words of the badge are two separate lookups of the same status, so a new status has to be known
 * to both of them.
 */
import { useTranslation } from 'react-i18next'
import type { UserProfile } from '@/shared/lib/api/openapi/records/account'
import { Badge } from '@/ui/Badge'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Section } from '@/ui/Section'
import { ProfileRow, RowDivider } from './ProfileRow'
import { getUserStatusBadgeVariant, getUserStatusLabel } from './profile-status'

export function AccountInfoSection({ profile: { id, status } }: { profile: UserProfile }) {
  const { t } = useTranslation('profile')
  return (
    <LabeledGroup label={t('accountInfo.title')}>
      <Section flush>
        <ProfileRow
          label={t('accountInfo.status')}
          end={<Badge variant={getUserStatusBadgeVariant(status)}>{getUserStatusLabel(status)}</Badge>}
        />
        <RowDivider />
        <ProfileRow
          label={t('accountInfo.userId')}
          value={id}
          isLtr
          valueClassName="font-mono font-normal text-caption"
        />
      </Section>
    </LabeledGroup>
  )
}

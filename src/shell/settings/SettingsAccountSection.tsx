/*
 * Lists the signed-in user and, when the workspace context holds at least one business, the
 * current business. The section only picks which row components to render; each row reads its own
 * data from the auth or workspace context and navigates when pressed.
 */
import { ArrowLeftRight, BriefcaseBusiness, ChevronLeft, UserRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { toPersianDigits } from '@/shared/digits'
import { Badge } from '@/ui/Badge'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'

/** Who is signed in, and where. */
export function SettingsAccountSection() {
  const { t } = useTranslation('settings')
  const { businessList } = useWorkspace()
  // The list holds the components themselves, not elements, and renderItem turns each into one.
  // Their index serves as key: ProfileRow stays at 0 whether or not BusinessRow follows, so it
  // keeps its state when businesses arrive.
  const rows = businessList.length > 0 ? [ProfileRow, BusinessRow] : [ProfileRow]
  return (
    <LabeledGroup label={t('accountSection.title')}>
      <Section flush>
        <ActionList
          size="sm"
          items={rows}
          getKey={(_Row, index) => index}
          renderItem={(Row) => <Row />}
          showDividers
          dividerClassName="ms-14.75"
        />
      </Section>
    </LabeledGroup>
  )
}

function ProfileRow() {
  const { t } = useTranslation(['settings', 'common'])
  const navigate = useNavigate()
  const { user } = useAuth()
  // The email wins if it isn't blank; otherwise the phone is shown with its digits converted. With
  // no user, or with both blank, this is an empty string and the row offers to edit the profile
  // instead.
  const address = user?.email?.trim() || toPersianDigits(user?.phone.trim() ?? '')
  return (
    <ActionListItem
      grouped
      title={user?.name.trim() || t('common:userFallback')}
      subtitle={address ? <bdi dir="ltr">{address}</bdi> : t('accountSection.editProfile')}
      subtitleClassName={user?.email?.trim() && 'font-latin'}
      leadingIcon={<UserRound aria-hidden />}
      leadingIconColor="primary"
      trailingIcon={<ChevronLeft aria-hidden />}
      onClick={() => navigate('/profile')}
    />
  )
}

function BusinessRow() {
  const { t } = useTranslation('settings')
  const navigate = useNavigate()
  const { status, businessMeta, businessList } = useWorkspace()
  // Both variants of the row look alike here and lead to the same place. The const assertion keeps
  // 'primary' a literal type, which a plain object would widen to string.
  const shared = {
    grouped: true,
    leadingIcon: <BriefcaseBusiness aria-hidden />,
    leadingIconColor: 'primary',
    onClick: () => navigate('/workspace'),
  } as const
  // No business is chosen yet, so this case comes before any use of businessMeta and shows a
  // warning badge in place of a name.
  if (status === 'needs_selection') {
    return (
      <ActionListItem
        {...shared}
        title={t('workspaceRow.needsSelectionTitle')}
        subtitle={t('workspaceRow.needsSelectionSubtitle')}
        badge={<Badge variant="warning">{t('workspaceRow.needsSelectionBadge')}</Badge>}
        trailingIcon={<ChevronLeft aria-hidden />}
      />
    )
  }
  // Switching needs another business to go to and a current one to leave: two businesses with one
  // loaded give the switch icon, while a single one gives the plain chevron.
  const canSwitch = businessList.length > 1 && businessMeta !== null
  return (
    <ActionListItem
      {...shared}
      title={businessMeta?.name ?? '—'}
      subtitle={t(canSwitch ? 'workspaceRow.switchHintMultiple' : 'workspaceRow.switchHint')}
      trailingIcon={
        canSwitch ? (
          <span className="flex size-8 items-center justify-center rounded-small bg-sunken text-ink-2">
            <ArrowLeftRight aria-hidden className="size-4" strokeWidth={1.75} />
          </span>
        ) : (
          <ChevronLeft aria-hidden />
        )
      }
    />
  )
}

/*
 * Shows the state of the account as rows to read, with nothing to edit. The profile comes from a
 * query that Loaded follows: a skeleton, a message with a retry button, or the rows. The number of
 * businesses comes from the workspace instead, so it doesn't depend on what the profile says.
 */
import { Activity, BadgeCheck, Building2, type LucideIcon, MailCheck, Smartphone } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useRawUserProfile } from '@/session/shared-queries'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { formatNumber } from '@/shared/digits'
import type { UserProfile } from '@/shared/lib/api/openapi/records/account'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import { Loaded } from '../page/Loaded'
import { getAccountActivityStatusLabel } from './profile-status'

/** The account as the service knows it. */
export function AccountActivitySection() {
  const { t } = useTranslation('privacy')
  return (
    <Section icon={<Activity />} title={t('accountActivity.title')} subtitle={t('accountActivity.description')}>
      <AccountActivity />
    </Section>
  )
}

/**
 * Stands inside the section, so the title and the subtitle stay in place whatever becomes of the
 * query.
 */
function AccountActivity() {
  const { t } = useTranslation('privacy')
  // For a query that ended well but brought no profile. That isn't a failure, so no retry is
  // offered.
  const unknown = <p className="text-center text-body-2 text-ink-3">{t('accountActivity.unknown')}</p>
  return (
    <Loaded
      query={useRawUserProfile()}
      placeholder={<Skeleton className="h-44" />}
      failure={(retry) => <ActivityFailure onRetry={retry} />}
    >
      {(profile) => (profile ? <ActivityRows profile={profile} /> : unknown)}
    </Loaded>
  )
}

/**
 * The alert role makes screen readers announce the message as soon as it takes the place of the
 * skeleton.
 */
function ActivityFailure({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation('privacy')
  return (
    <div className="flex flex-wrap items-center justify-between gap-3">
      <p role="alert" className="text-body-2 text-ink-2">
        {t('accountActivity.loadError')}
      </p>
      <Button variant="outline" size="sm" onClick={onRetry}>
        {t('accountActivity.retry')}
      </Button>
    </div>
  )
}

/**
 * Needs a profile that is there; the caller has sorted out the empty case.
 */
function ActivityRows({ profile }: { profile: UserProfile }) {
  const { t } = useTranslation('privacy')
  const { businessList } = useWorkspace()
  const yesOrNo = (isTrue: boolean) => t(isTrue ? 'accountActivity.yes' : 'accountActivity.no')
  return (
    <dl className="-my-2.5 flex flex-col divide-y divide-hairline">
      <ActivityRow
        icon={BadgeCheck}
        label={t('accountActivity.accountStatus')}
        value={getAccountActivityStatusLabel(profile.status)}
      />
      <ActivityRow
        icon={Smartphone}
        label={t('accountActivity.phoneVerified')}
        value={yesOrNo(profile.isPhoneVerified)}
      />
      <ActivityRow
        icon={MailCheck}
        label={t('accountActivity.emailVerified')}
        value={yesOrNo(profile.isEmailVerified)}
      />
      <ActivityRow
        icon={Building2}
        label={t('accountActivity.linkedBusinesses')}
        value={formatNumber(businessList.length)}
      />
    </dl>
  )
}

interface ActivityRowProps {
  icon: LucideIcon
  label: string
  value: string
}

/**
 * The icon is renamed with a capital letter because JSX would take a lowercase tag for an HTML
 * element. It is hidden from screen readers, as the label beside it says what the row is about.
 */
function ActivityRow({ icon: Icon, label, value }: ActivityRowProps) {
  return (
    <div className="flex min-h-11 items-center justify-between gap-3 text-body-2">
      <dt className="flex min-w-0 items-center gap-2.5 text-ink-2">
        <Icon aria-hidden strokeWidth={1.75} className="size-5 shrink-0 text-ink-3" />
        {label}
      </dt>
      <dd className="shrink-0 font-semibold text-ink">{value}</dd>
    </div>
  )
}

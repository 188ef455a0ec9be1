/*
 * Lists up to two things that a salon can see to later: its SMS balance and its missing booking
 * address. Each row has its own condition, and the card is gone when neither holds. Both rows are
 * drawn by SetupRow, which leads to a settings page when pressed.
 */
import { ChevronLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { isUnreadable } from '@/session/query-helpers'
import { useBookingSettings } from '@/session/salon/BookingSettingsContext'
import { getQueuedSmsCount, hasQueuedSms, useSmsBalanceQuery } from '@/session/salon/sms-balance.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { formatNumber } from '@/shared/digits'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { Badge } from '@/ui/Badge'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import type { SetupProgress } from './setup-progress.query'

interface SecondarySetupCardProps {
  businessId: string
  setup: SetupProgress
}

/** What can wait until the salon runs. */
export function SecondarySetupCard({ businessId, setup }: SecondarySetupCardProps) {
  const { t } = useTranslation('dashboard')
  const { settings } = useBookingSettings()
  const smsBalance = useSmsBalanceQuery({ businessId })
  // useHasPermission is a hook, so it must stay to the left of `&&`, where it runs in every
  // render. A balance that has not come yet still gets its row, with a skeleton as badge.
  const hasSmsRow = useHasPermission(PERMISSIONS.SMS_VIEW) && !isUnreadable(smsBalance)
  // Only settings that were read can tell that the address is missing.
  const websiteNeedsSetup = settings !== null && !settings.bookingUrl
  // Null leaves no element in the dashboard's grid, so a card left alone there can take the full
  // width.
  if (!hasSmsRow && !websiteNeedsSetup) return null
  // The line is drawn only between two rows. A missing service is claimed only when the setup has
  // been read: while it loads or is unknown, a false `hasService` proves nothing and the usual
  // description stays.
  return (
    <Section flush title={t('secondarySetup.title')}>
      {hasSmsRow && <SmsRow balance={smsBalance.data} />}
      {hasSmsRow && websiteNeedsSetup && <div className="mx-card h-px bg-hairline" />}
      {websiteNeedsSetup && <WebsiteRow lacksService={!setup.hasService && !setup.isLoading && !setup.isUnknown} />}
    </Section>
  )
}

/**
 * The type follows the query, so `balance` may be undefined. hasQueuedSms gets it in that state
 * too and must cope with it. A balance without `availableCredits` is shown as 0.
 */
function SmsRow({ balance }: { balance: ReturnType<typeof useSmsBalanceQuery>['data'] }) {
  const { t } = useTranslation('sms')
  return (
    <SetupRow
      path="/settings/sms"
      title={t('dashboard.shortLabel')}
      subtitle={
        hasQueuedSms(balance)
          ? t('dashboard.pendingSms', { count: formatNumber(getQueuedSmsCount(balance)) })
          : t('dashboard.description')
      }
      isLoading={!balance}
      badge={
        balance ? (
          <Badge variant="secondary">
            {t('dashboard.availableWithUnit', { count: formatNumber(balance.availableCredits ?? 0) })}
          </Badge>
        ) : (
          <Skeleton className="h-6 w-20 rounded-full" />
        )
      }
    />
  )
}

/**
 * The text key is put together here, as `descriptionNeedsService` or `description` under
 * `secondarySetup.website`. A search for the whole key finds no use, yet both texts are needed.
 */
function WebsiteRow({ lacksService }: { lacksService: boolean }) {
  const { t } = useTranslation('dashboard')
  return (
    <SetupRow
      path={SETTINGS_PATHS.websitePublish}
      title={t('secondarySetup.website.title')}
      subtitle={t(`secondarySetup.website.${lacksService ? 'descriptionNeedsService' : 'description'}`)}
    />
  )
}

interface SetupRowProps {
  path: string
  title: string
  subtitle: string
  badge?: ReactNode
  isLoading?: boolean
}

/**
 * Navigates by itself, so a row needs only a path; the rows of SetupProgressCard are handed their
 * action by the page instead.
 */
function SetupRow({ path, title, subtitle, badge, isLoading }: SetupRowProps) {
  const navigate = useNavigate()
  return (
    <ActionListItem
      grouped
      size="sm"
      title={title}
      titleClassName="font-semibold"
      subtitle={subtitle}
      subtitleClassName="line-clamp-none"
      badge={badge}
      loading={isLoading}
      trailingIcon={<ChevronLeft aria-hidden />}
      onClick={() => navigate(path)}
    />
  )
}

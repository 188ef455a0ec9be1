import { ChevronLeft } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useHasPermission } from '@/session/PermissionsContext'
import { PERMISSIONS } from '@/session/permission-catalogue'
import { isErrorWithoutData, isPresent } from '@/session/query-helpers'
import { getQueuedSmsCount, hasQueuedSms, useSmsBalanceQuery } from '@/session/sms-balance.query'
import { useWorkspaceStore } from '@/session/workspace.store'
import { formatNumber } from '@/shared/digits'
import { ActionList, ActionListItem } from '@/ui/ActionList'
import { Badge } from '@/ui/Badge'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'

interface SecondarySetupCardProps {
  websiteNeedsSetup: boolean
  hasService: boolean
  onOpenWebsiteSettings: () => void
}

/** What can wait until the salon runs. */
export function SecondarySetupCard({ websiteNeedsSetup, hasService, onOpenWebsiteSettings }: SecondarySetupCardProps) {
  const { t } = useTranslation(['dashboard', 'sms'])
  const navigate = useNavigate()
  const businessId = useWorkspaceStore((store) => store.currentBusinessId)
  const canViewSms = useHasPermission(PERMISSIONS.SMS_VIEW)
  const smsBalance = useSmsBalanceQuery({ businessId })
  const balance = smsBalance.data
  const rows = [
    canViewSms && !isErrorWithoutData(smsBalance)
      ? {
          id: 'sms',
          title: t('sms:dashboard.shortLabel'),
          subtitle: hasQueuedSms(balance)
            ? t('sms:dashboard.pendingSms', { count: formatNumber(getQueuedSmsCount(balance)) })
            : t('sms:dashboard.description'),
          loading: !balance,
          badge: balance ? (
            <Badge variant="secondary">
              {t('sms:dashboard.availableWithUnit', { count: formatNumber(balance.availableCredits ?? 0) })}
            </Badge>
          ) : (
            <Skeleton className="h-6 w-20 rounded-full" />
          ),
          onClick: () => navigate('/settings/sms'),
        }
      : null,
    websiteNeedsSetup
      ? {
          id: 'website',
          title: t('secondarySetup.website.title'),
          subtitle: t(`secondarySetup.website.${hasService ? 'description' : 'descriptionNeedsService'}`),
          onClick: onOpenWebsiteSettings,
        }
      : null,
  ].filter(isPresent)
  if (rows.length === 0) return null
  return (
    <Section flush title={t('secondarySetup.title')}>
      <ActionList
        size="sm"
        showDividers
        items={rows}
        getKey={({ id }) => id}
        renderItem={({ id, ...row }) => (
          <ActionListItem grouped titleClassName="font-semibold" trailingIcon={<ChevronLeft aria-hidden />} {...row} />
        )}
      />
    </Section>
  )
}

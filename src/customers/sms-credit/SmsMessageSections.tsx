import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { getReadState } from '@/session/read-state'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { formatNumber } from '@/shared/digits'
import type { PendingSms, SmsUsageLog } from '@/shared/lib/api/openapi/records/sms'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { Loaded } from '@/shell/page/Loaded'
import { serverLabel } from '@/texts/server-label'
import { Badge } from '@/ui/Badge'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { EmptyState } from '@/ui/screens/StateScreen'
import { useSmsPendingQuery, useSmsSummaryQuery, useSmsUsageQuery } from './sms-credit.query'
import { maskPhoneNumber, usageStatusBadgeVariant } from './sms-credit-rules'

interface MessageRowProps {
  type: string
  phone: string | undefined
  time: string
  badge?: ReactNode
}

function MessageRow({ type, phone, time, badge }: MessageRowProps) {
  // Space parts the two numbers: a dot between them would read as a Persian zero.
  const subtitle = (
    <span className="flex flex-wrap gap-x-3">
      {phone && <span dir="ltr">{maskPhoneNumber(phone)}</span>}
      <span>{time}</span>
    </span>
  )
  return <ActionListItem grouped title={type} subtitle={subtitle} badge={badge} />
}

function PendingSmsRow({ type = '', recipientPhone, expiresAt }: PendingSms) {
  const { t } = useTranslation('sms')
  return (
    <MessageRow
      type={serverLabel('sms:pending.type', type, t('pending.typeFallback'))}
      phone={recipientPhone}
      time={t('pending.expiresAt', { date: formatPersianDate(expiresAt, 'YYYY/MM/DD HH:mm') })}
    />
  )
}

function UsageRow({ type, recipientPhone, sentAt, status }: SmsUsageLog) {
  const { t } = useTranslation('sms')
  return (
    <MessageRow
      type={serverLabel('sms:usage.type', type, t('usage.typeFallback'))}
      phone={recipientPhone}
      time={formatPersianDate(sentAt, 'YYYY/MM/DD HH:mm')}
      badge={<Badge variant={usageStatusBadgeVariant(status)}>{serverLabel('sms:usage.status', status)}</Badge>}
    />
  )
}

/** The messages that wait for credit. */
export function PendingSmsSection() {
  const { t } = useTranslation('sms')
  const pending = useSmsPendingQuery({ businessId: useBusinessId() })
  if (getReadState([pending]) === 'loading' || pending.data?.length === 0) return null
  return (
    <SectionGroup title={t('pending.title')} description={t('pending.description')}>
      <Section flush>
        <Loaded query={pending} size="compact" placeholder={null}>
          {(messages) => (
            <ActionList
              showDividers
              items={messages}
              getKey={({ id }) => id}
              renderItem={(message) => <PendingSmsRow {...message} />}
            />
          )}
        </Loaded>
      </Section>
    </SectionGroup>
  )
}

/** The last messages, and how many were sent in all. */
export function SmsUsageSection() {
  const { t } = useTranslation('sms')
  const businessId = useBusinessId()
  const usage = useSmsUsageQuery({ businessId })
  const { data: summary } = useSmsSummaryQuery({ businessId })
  return (
    <SectionGroup
      title={t('usage.title')}
      description={t('usage.subtitle')}
      action={
        summary && (
          <span className="text-caption text-ink-2">
            {t('usage.totalSent', { count: formatNumber(summary.totalSent) })}
          </span>
        )
      }
    >
      <Section flush>
        <Loaded query={usage} size="compact" placeholder={<ListSkeleton rows={3} leading="none" badge />}>
          {(lines) =>
            lines.length > 0 ? (
              <ActionList
                showDividers
                items={lines}
                getKey={({ id }) => id}
                renderItem={(line) => <UsageRow {...line} />}
              />
            ) : (
              <EmptyState size="compact" title={t('usage.emptyTitle')} description={t('usage.emptyDescription')} />
            )
          }
        </Loaded>
      </Section>
    </SectionGroup>
  )
}

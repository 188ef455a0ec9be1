import { BellRing, ChevronLeft, ClipboardList, TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { IconTone } from '@/ui/icon-tones'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import { CardFailure } from './CardFailure'
import type { DashboardAlert } from './dashboard-rules'

const ALERT_LOOKS: Record<DashboardAlert['type'], { tone: IconTone; icon: ReactNode }> = {
  status_followup: { tone: 'orange', icon: <ClipboardList /> },
  unconfirmed: { tone: 'gold', icon: <BellRing /> },
}

interface AttentionListProps {
  alerts: DashboardAlert[]
  /** There may be more of them than those given. */
  isLoading: boolean
  /** Given when not all of them could be found. */
  onRetry?: () => void
}

/** What waits for somebody to decide. */
export function AttentionList({ alerts, isLoading, onRetry }: AttentionListProps) {
  const { t } = useTranslation('appointments')
  if (!isLoading && !onRetry && alerts.length === 0) return null
  return (
    <Section
      flush
      icon={<TriangleAlert aria-hidden className="text-waiting-solid" />}
      title="نیازمند توجه"
      subtitle={
        isLoading ? (
          <Skeleton className="my-1 h-3 w-24 rounded-small" />
        ) : (
          !onRetry && `${toPersianDigits(alerts.length)} مورد برای بررسی`
        )
      }
    >
      {isLoading && <AttentionRowPlaceholder />}
      {isLoading && alerts.length === 0 && <AttentionRowPlaceholder />}
      {alerts.map((alert) => (
        <AttentionAlertRow key={alert.id} alert={alert} />
      ))}
      {onRetry && <CardFailure message={t('errors.loadFailed')} onRetry={onRetry} />}
    </Section>
  )
}

function AttentionAlertRow({ alert: { type, title, description, action } }: { alert: DashboardAlert }) {
  const { tone, icon } = ALERT_LOOKS[type]
  return (
    <ActionListItem
      grouped
      leadingIcon={icon}
      leadingIconColor={tone}
      title={title}
      subtitle={description}
      trailingIcon={<ChevronLeft aria-hidden />}
      onClick={action}
    />
  )
}

function AttentionRowPlaceholder() {
  return (
    <div aria-hidden className="flex h-16 items-center gap-3 px-3.75">
      <Skeleton className="size-10" />
      <div className="flex flex-col gap-2">
        <Skeleton className="h-4 w-36 rounded-small" />
        <Skeleton className="h-3.5 w-48 rounded-small" />
      </div>
    </div>
  )
}

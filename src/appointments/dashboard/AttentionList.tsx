/*
 * Shows the dashboard's alerts, together with the state of their loading. Known alerts are drawn
 * while others are still being loaded or couldn't be found, so rows, placeholders and the retry
 * row can stand in one section.
 */
import { BellRing, ChevronLeft, ClipboardList, TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { IconTone } from '@/ui/icon-tones'
import { ActionListItem } from '@/ui/lists/ActionList'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import { CardFailure } from './CardFailure'
import type { DashboardAlert } from './dashboard-rules'

/**
 * Keyed by the alert's type, so the type check asks for a look as soon as a new type is added.
 */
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
  // An empty list means that nothing waits only once loading is over and nothing failed; until
  // then the section stays.
  if (!isLoading && !onRetry && alerts.length === 0) return null
  // The subtitle gives a count only when it is final. With three alerts known and more on the way,
  // one placeholder row stands above the three; with none known there are two.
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
      {isLoading && <ListSkeleton rows={alerts.length === 0 ? 2 : 1} />}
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
      subtitleClassName="line-clamp-none"
      trailingIcon={<ChevronLeft aria-hidden />}
      onClick={action}
    />
  )
}

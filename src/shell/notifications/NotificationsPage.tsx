/*
 * Shows the full list of notifications with a button that marks all as read. The page reads the
 * list through the query that the header's sheet shares, so a mark set in either place appears in
 * both. `NotificationList` holds the one opening state for all rows and decides which of them can
 * be pressed; `NotificationRow` only draws what it is handed.
 */
import { CheckCheck, ChevronLeft } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { serverLabel } from '@/texts/server-label'
import { Badge } from '@/ui/Badge'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { ActionListItem } from '@/ui/lists/ActionList'
import { LongActionList } from '@/ui/lists/LongActionList'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { Loaded } from '../page/Loaded'
import { distrustEmptyList } from './distrust-empty-list'
import { useMarkNotifications, useNotifications } from './header-notifications.query'
import { getNotificationIcon } from './notification-icons'
import { opensFromList } from './notification-links'
import { useOpenNotification } from './use-open-notification'

export function NotificationsPage() {
  const { t } = useTranslation('notifications')
  // An empty list from an earlier read loses its data when the new read fails or is paused, so the
  // page doesn't claim that there are no notifications. A list with entries stays as it was.
  const list = distrustEmptyList(useNotifications())
  const { markAll } = useMarkNotifications()
  // The button needs at least one unread entry in the data, so it is absent while nothing has
  // loaded. It also goes away by itself once `markAll` succeeds, because that sets `isRead` in the
  // cached list.
  return (
    <Container className="gap-3">
      <div className="flex min-h-10 items-center justify-between gap-3 ps-4">
        <p className="text-caption text-ink-3">{t('description')}</p>
        {list.data?.some(({ isRead }) => !isRead) && (
          <Button
            variant="outline"
            size="sm"
            loading={markAll.isPending}
            busyLabel={t('markAllAsRead')}
            onClick={() => markAll.mutate()}
          >
            <CheckCheck aria-hidden />
            {t('markAllAsRead')}
          </Button>
        )}
      </div>
      <Loaded query={list} placeholder={<ListSkeleton card rows={5} leading="tile" lines={3} />}>
        {(notifications) =>
          notifications.length > 0 ? (
            <NotificationList notifications={notifications} />
          ) : (
            <EmptyStatePanel title={t('empty')} description={t('emptyDescription')} />
          )
        }
      </Loaded>
    </Container>
  )
}

function NotificationList({ notifications }: { notifications: readonly Notification[] }) {
  // Called here and not in each row, so that one `openingId` covers the list: while one
  // notification is opening, `open` ignores a press on another.
  const { open, openingId } = useOpenNotification()
  return (
    <Section flush>
      <LongActionList
        showDividers
        items={notifications}
        getKey={({ id }) => id}
        renderItem={(notification) => (
          <NotificationRow
            notification={notification}
            isOpening={notification.id === openingId}
            onOpen={opensFromList(notification) ? () => void open(notification) : undefined}
          />
        )}
      />
    </Section>
  )
}

// Made once: a formatter takes far longer to make than to use.
const moment = new Intl.DateTimeFormat('fa-IR', {
  year: 'numeric',
  month: 'long',
  day: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
})

function formatMoment(instant: string): string {
  const date = new Date(instant)
  // `format` throws a RangeError on an invalid date, so a timestamp that can't be parsed becomes
  // an empty text instead of breaking the whole list.
  return Number.isNaN(date.getTime()) ? '' : moment.format(date)
}

interface NotificationRowProps {
  notification: Notification
  isOpening: boolean
  /**
   * Undefined makes the row plain text to read: no arrow, a neutral icon and no click handler. The
   * key itself is required, so a caller can't forget to decide.
   */
  onOpen: (() => void) | undefined
}

function NotificationRow({
  notification: { type, title, message, createdAt },
  isOpening,
  onOpen,
}: NotificationRowProps) {
  const { t } = useTranslation('notifications')
  // The capital letter matters: JSX would take a lowercase name for an HTML tag.
  const Icon = getNotificationIcon(type)
  // The `time` element keeps the raw timestamp for machines, while the reader sees it in Persian
  // form and in the device's time zone.
  return (
    <ActionListItem
      grouped
      className="items-start py-3.5"
      title={
        <span className="flex items-start justify-between gap-2">
          {title}
          {onOpen && <ChevronLeft aria-hidden className="mt-0.5 size-5 shrink-0 text-icon-faint" strokeWidth={1.75} />}
        </span>
      }
      titleClassName="line-clamp-none"
      subtitle={
        <>
          <span className="block text-ink-2">{message}</span>
          <span className="mt-1 flex flex-wrap items-center justify-between gap-x-2 gap-y-1">
            <time dateTime={createdAt}>{formatMoment(createdAt)}</time>
            <Badge variant="outline" size="sm">
              {serverLabel('notifications:types', type, t('types.OTHER'))}
            </Badge>
          </span>
        </>
      }
      subtitleClassName="line-clamp-none"
      leadingIcon={<Icon aria-hidden />}
      leadingIconColor={onOpen ? 'primary' : 'neutral'}
      loading={isOpening}
      onClick={onOpen}
    />
  )
}

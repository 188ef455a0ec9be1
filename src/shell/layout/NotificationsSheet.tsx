/*
 * Shows the latest notifications in a bottom sheet, where one can be opened, all can be marked as
 * read, or the full list reached. The body and the footer each call `useHeaderNotifications` for
 * themselves, so no rows are passed down. Closing runs through `onOpenChange(false)`, handed on as
 * `onClose` to the footer's buttons and to the hook that opens a notification. The unread total
 * comes in as a prop, while the line below the title counts the unread rows of the fetched list,
 * so the two can differ.
 */
import { Bell, CheckCheck } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { joinClassNames } from '@/shared/class-names'
import { toPersianDigits } from '@/shared/digits'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { Button } from '@/ui/Button'
import { ListSkeleton } from '@/ui/Placeholders'
import { Spinner } from '@/ui/Spinner'
import { Empty, EmptyDescription, EmptyHeader, EmptyMedia, EmptyTitle } from '@/ui/screens/StateScreen'
import { BottomSheet } from '@/ui/sheets/BottomSheet'
import { distrustEmptyList } from '../notifications/distrust-empty-list'
import { useHeaderNotifications, useMarkNotifications } from '../notifications/header-notifications.query'
import { getNotificationIcon } from '../notifications/notification-icons'
import { formatNotificationAge } from '../notifications/notification-links'
import { useOpenNotification } from '../notifications/use-open-notification'
import { Loaded } from '../page/Loaded'

interface NotificationsSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  /**
   * Decides alone whether "mark all" is offered, whatever the rows say. With 12 unread in total
   * and none of them among the fetched rows, the caption reads `allRead` while the button still
   * stands beside it.
   */
  unreadCount: number
}

export function NotificationsSheet({ open, onOpenChange, unreadCount }: NotificationsSheetProps) {
  const { t } = useTranslation(['notifications', 'common'])
  return (
    <BottomSheet
      tall
      open={open}
      onOpenChange={onOpenChange}
      label={t('title')}
      footer={<SheetFooter onClose={() => onOpenChange(false)} />}
    >
      <LatestNotifications unreadCount={unreadCount} onClose={() => onOpenChange(false)} />
    </BottomSheet>
  )
}

function SheetFooter({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation(['notifications', 'common'])
  const navigate = useNavigate()
  // Without data the list counts as empty, so "view all" stays away until rows have arrived, and
  // for a list that has none. The close button then fills the footer by itself, as each child
  // there grows.
  const { data = [] } = useHeaderNotifications()
  const openAll = () => {
    navigate('/notifications')
    onClose()
  }
  return (
    <div className="flex gap-2 *:flex-1">
      <Button variant="outline" onClick={onClose}>
        {t('common:close')}
      </Button>
      {data.length > 0 && <Button onClick={openAll}>{t('viewAll')}</Button>}
    </div>
  )
}

/**
 * Heading, placeholder and rows read the same `list`, so they agree at every render. The rows
 * stand outside `Loaded`, which here decides just between the placeholder and the empty state; the
 * `<ul>` has no items until data arrives.
 */
function LatestNotifications({ unreadCount, onClose }: { unreadCount: number; onClose: () => void }) {
  const { t } = useTranslation('notifications')
  // Everything in the body goes by the result of this wrapper, not by the bare query that the
  // footer reads. A new use of the rows in here should take `list` too, or it could disagree with
  // the placeholder.
  const list = distrustEmptyList(useHeaderNotifications())
  // The default lets the count and the `<ul>` run before data arrives. The caption checks
  // `list.data` itself, because an empty default would otherwise announce `allRead` before
  // anything was loaded.
  const { data: notifications = [] } = list
  const { markAll } = useMarkNotifications()
  // `onClose` goes to the hook, and a press on a row calls `open` alone: the row itself doesn't
  // close the sheet. `openingId` names the row that shows a spinner meanwhile.
  const { open, openingId } = useOpenNotification(onClose)
  const unreadInList = notifications.filter(({ isRead }) => !isRead).length

  return (
    <>
      <header className="flex items-start justify-between gap-3 pb-3">
        <div className="min-w-0">
          <h2 className="font-semibold text-title-3">{t('title')}</h2>
          {list.data && (
            <p className="text-caption text-ink-3">
              {unreadInList > 0 ? t('unreadInList', { count: toPersianDigits(unreadInList) }) : t('allRead')}
            </p>
          )}
        </div>
        {unreadCount > 0 && (
          <Button
            variant="ghost"
            size="sm"
            loading={markAll.isPending}
            busyLabel={t('markAllAsRead')}
            onClick={() => markAll.mutate()}
            className="-me-2"
          >
            <CheckCheck aria-hidden />
            {t('markAllAsRead')}
          </Button>
        )}
      </header>
      <Loaded query={list} size="compact" placeholder={<ListSkeleton rows={3} leading="avatar" className="px-0" />}>
        {({ length }) => length === 0 && <NoNotifications />}
      </Loaded>
      <ul className="-mx-2 flex flex-col gap-1">
        {notifications.map((notification) => (
          <li key={notification.id}>
            <NotificationRow
              notification={notification}
              isOpening={notification.id === openingId}
              onPress={() => void open(notification)}
            />
          </li>
        ))}
      </ul>
    </>
  )
}

interface NotificationRowProps {
  notification: Notification
  /**
   * Swaps the row's icon for a spinner, and changes nothing else in the row.
   */
  isOpening: boolean
  onPress: () => void
}

/**
 * One button spans the whole row, which is why its inside is built of spans: HTML allows no block
 * elements such as `<p>` within a button. The dot that marks an unread row is decoration, hidden
 * from screen readers.
 */
function NotificationRow({ notification, isOpening, onPress }: NotificationRowProps) {
  const { type, title, message, createdAt, isRead } = notification
  // The name starts with a capital because JSX takes a lower-case tag for an HTML element. The
  // spinner gets the same class and stroke as the icon, inside the same round frame, so the text
  // beside it keeps its place.
  const Icon = isOpening ? Spinner : getNotificationIcon(type)
  return (
    <button
      type="button"
      onClick={onPress}
      className={joinClassNames(
        'flex w-full items-start gap-3 rounded-control px-2 py-2.5 text-start transition-colors duration-120 focus-ring',
        isRead ? 'hover:bg-canvas active:bg-sunken' : 'bg-accent-glow hover:bg-accent-tint active:bg-accent-tint',
      )}
    >
      <span
        className={joinClassNames(
          'flex size-10 shrink-0 items-center justify-center rounded-full',
          isRead ? 'bg-sunken text-ink-3' : 'bg-accent-tint text-accent',
        )}
      >
        <Icon aria-hidden className="size-5" strokeWidth={1.75} />
      </span>
      <span className="min-w-0 flex-1">
        <span className={joinClassNames('flex items-center gap-1.5 text-body-2 text-ink', !isRead && 'font-semibold')}>
          {!isRead && <span aria-hidden className="size-1.5 shrink-0 rounded-full bg-accent" />}
          <span className="min-w-0 wrap-anywhere">{title}</span>
        </span>
        <span className="line-clamp-2 text-caption text-ink-2 wrap-anywhere">{message}</span>
        <span className="block text-caption text-ink-3">{formatNotificationAge(createdAt)}</span>
      </span>
    </button>
  )
}

/**
 * Drawn through `Loaded` when the list's length is 0. For a longer list that callback returns
 * false, which React draws as nothing, and the `<ul>` after it shows the rows.
 */
function NoNotifications() {
  const { t } = useTranslation('notifications')
  return (
    <Empty className="py-12">
      <EmptyHeader>
        <EmptyMedia variant="icon" className="size-14 rounded-full [&_svg]:size-6">
          <Bell />
        </EmptyMedia>
        <EmptyTitle>{t('title')}</EmptyTitle>
        <EmptyDescription>{t('emptyDescription')}</EmptyDescription>
      </EmptyHeader>
    </Empty>
  )
}

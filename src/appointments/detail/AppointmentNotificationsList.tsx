/*
 * Shows one row per message sent about the visit: the channel as icon and title, the delivery
 * status as a coloured badge, and the error text as subtitle. Wording and colours come from the
 * notification-delivery helpers; only the icon is chosen here.
 */
import { Bell, Mail, MessageSquareText } from 'lucide-react'
import { NotificationChannel } from '@/shared/lib/api/openapi/enumerations'
import type { AppointmentNotification } from '@/shared/lib/api/openapi/records/appointments'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import {
  getNotificationChannelLabel,
  getNotificationErrorText,
  getNotificationStatusColor,
  getNotificationStatusLabel,
} from '../visit/notification-delivery'

/**
 * The icon is hidden from screen readers because the row's title already names the channel.
 */
function ChannelIcon({ channel }: Pick<AppointmentNotification, 'channel'>) {
  if (channel === NotificationChannel.Sms) return <MessageSquareText aria-hidden />
  // Whatever is neither SMS nor email gets the bell, so a channel added later still has an icon.
  return channel === NotificationChannel.Email ? <Mail aria-hidden /> : <Bell aria-hidden />
}

/** What became of the messages about the visit. */
export function AppointmentNotificationsList({ notifications }: { notifications: readonly AppointmentNotification[] }) {
  // A row without a deliveryId is keyed by channel, status and position, so two alike messages
  // stay apart.
  return (
    <Section flush>
      <ActionList
        size="sm"
        showDividers
        items={notifications}
        getKey={({ deliveryId, channel, status }, index) => deliveryId ?? `${channel}-${status}-${index}`}
        renderItem={(notification) => (
          <ActionListItem
            grouped
            leadingIcon={<ChannelIcon channel={notification.channel} />}
            title={getNotificationChannelLabel(notification)}
            subtitle={getNotificationErrorText(notification.error)}
            subtitleClassName="line-clamp-none"
            badge={
              <span className={`font-semibold text-caption ${getNotificationStatusColor(notification)}`}>
                {getNotificationStatusLabel(notification)}
              </span>
            }
          />
        )}
      />
    </Section>
  )
}

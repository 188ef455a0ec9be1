/*
 * Turns a raw status string into the label, badge variant, text class and icon tone shown for it.
 * Each helper passes the string through readTicketStatus first, so LOOKS and the label's key are
 * read with a known status, and an unknown one looks open instead of failing.
 */
import type { TicketStatus } from '@/shared/lib/api/openapi/enumerations'
import { i18n } from '@/texts'
import type { BadgeVariant } from '@/ui/Badge'
import type { IconTone } from '@/ui/icon-tones'
import { readTicketStatus } from './ticket-rules'

const LOOKS: Record<TicketStatus, { badgeVariant: BadgeVariant; textClass: string; iconColor: IconTone }> = {
  responded: { badgeVariant: 'purple', textClass: 'text-accent-pressed', iconColor: 'primary' },
  open: { badgeVariant: 'gold', textClass: 'text-waiting', iconColor: 'neutral' },
  closed: { badgeVariant: 'secondary', textClass: 'text-ink-3', iconColor: 'neutral' },
}

export const ticketStatusLabel = (status: string): string => i18n.t(`tickets:status.${readTicketStatus(status)}`)
export const ticketStatusBadgeVariant = (status: string) => LOOKS[readTicketStatus(status)].badgeVariant
export const ticketStatusTextClass = (status: string) => LOOKS[readTicketStatus(status)].textClass
export const ticketStatusIconColor = (status: string) => LOOKS[readTicketStatus(status)].iconColor

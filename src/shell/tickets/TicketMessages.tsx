/*
 * Draws the messages of a ticket as chat bubbles under day captions. The ticket is flattened into
 * entries, these are grouped by day, and each entry becomes a bubble on the side of whoever wrote
 * it. The log role lets assistive technology announce messages as they are added.
 */
import { Headset, UserRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { TicketStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Ticket } from '@/shared/lib/api/openapi/records/tickets'
import {
  formatTicketTime,
  groupTicketMessagesByDay,
  listTicketEntries,
  readTicketStatus,
  type TicketConversationEntry,
} from './ticket-rules'

const CAPTION = 'text-center text-caption text-ink-3'

export function TicketMessages({ ticket }: { ticket: Ticket }) {
  const { t } = useTranslation('tickets')
  // Holds only for a ticket that is open and has no responses, whether the list is missing or
  // empty. One response, or another status, removes the waiting line.
  const isUnanswered = readTicketStatus(ticket.status) === TicketStatus.Open && !ticket.responses?.length
  return (
    <div role="log" aria-label={ticket.title} className="flex flex-col gap-5">
      {groupTicketMessagesByDay(listTicketEntries(ticket)).map(({ day, entries }) => (
        <div key={day} className="flex flex-col gap-3">
          <p className={CAPTION}>{day}</p>
          {entries.map((entry) => (
            <Bubble key={entry.id} entry={entry} />
          ))}
        </div>
      ))}
      {isUnanswered && <p className={CAPTION}>{t('waitingForResponse')}</p>}
    </div>
  )
}

/**
 * Start and end follow the writing direction, so the sides swap with it. Support's row is also
 * reversed, which puts its icon at the outer edge just as the user's is. The quiet tone differs
 * because it must be legible on each fill.
 */
const SIDES = {
  user: { Icon: UserRound, row: 'self-start', fill: 'border-accent bg-accent text-white', quiet: 'text-accent-tint' },
  support: {
    Icon: Headset,
    row: 'flex-row-reverse self-end',
    fill: 'border-line bg-surface text-ink',
    quiet: 'text-ink-3',
  },
}

/**
 * The icon and the bubble share one fill. Line breaks in the message are kept, long unbroken words
 * wrap within the bubble, and the time element keeps the raw timestamp beside the formatted text.
 */
function Bubble({ entry: { message, createdAt, isAdminResponse, responderName } }: { entry: TicketConversationEntry }) {
  const { Icon, row, fill, quiet } = isAdminResponse ? SIDES.support : SIDES.user
  return (
    <div className={joinClassNames('flex max-w-[min(85%,36rem)] items-end gap-2', row)}>
      <span className={joinClassNames('flex size-8 shrink-0 items-center justify-center rounded-full border', fill)}>
        <Icon aria-hidden className="size-4" strokeWidth={1.75} />
      </span>
      <div className={joinClassNames('min-w-0 rounded-card border px-3.5 py-2.5 wrap-anywhere', fill)}>
        <p className={joinClassNames('font-semibold text-small', quiet)}>{responderName}</p>
        <p className="whitespace-pre-wrap text-body-2">{message}</p>
        <time dateTime={createdAt} className={joinClassNames('block text-end text-small', quiet)}>
          {formatTicketTime(createdAt)}
        </time>
      </div>
    </div>
  )
}

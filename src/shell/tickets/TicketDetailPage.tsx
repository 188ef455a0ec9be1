/*
 * Shows one ticket as a conversation, with a reply bar while it is open and a notice with a link
 * to a new ticket once it is closed. The page loads the ticket by the id in the address and hands
 * it to Conversation, which draws the messages and keeps their end in view. That scrolling rests
 * on an empty element at the very bottom and on the count of responses.
 */
import { Info } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useParams } from 'react-router'
import type { Ticket } from '@/shared/lib/api/openapi/records/tickets'
import { Badge } from '@/ui/Badge'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { InlineNotice } from '@/ui/InlineNotice'
import { PageContent } from '@/ui/screens/PageContent'
import { PageHeader } from '@/ui/screens/PageHeader'
import { PageStateScreen } from '@/ui/screens/StateScreen'
import { Loaded } from '../page/Loaded'
import { TicketMessages } from './TicketMessages'
import { TicketReplyBar } from './TicketReplyBar'
import { TicketSkeleton } from './TicketSkeletons'
import { ticketStatusBadgeVariant, ticketStatusLabel } from './ticket-look'
import { TICKET_PATHS } from './ticket-paths'
import { isTicketClosed } from './ticket-rules'
import { useTicketQuery } from './tickets.query'

export function TicketDetailPage() {
  const query = useTicketQuery(useParams().ticketId)
  // The key ties the conversation to its ticket: moving to another id mounts it anew, so a
  // half-written reply and the scroll state don't carry over.
  return (
    <Loaded query={query} size="page" placeholder={<TicketSkeleton />} notFound={<TicketNotFound />}>
      {(ticket) => <Conversation key={ticket.id} ticket={ticket} />}
    </Loaded>
  )
}

function Conversation({ ticket }: { ticket: Ticket }) {
  // A ticket without a responses list counts as 0, so the first answer changes the count and
  // triggers the scroll.
  const endMarker = useEndMarker(ticket.responses?.length ?? 0)
  // Closing does three things at once: the notice appears, the reply bar goes, and the container
  // gets back the bottom padding that it gives up for the bar.
  const isClosed = isTicketClosed(ticket.status)
  return (
    <Container className={isClosed ? undefined : 'pb-0'}>
      <PageContent className="gap-5">
        <PageHeader title={ticket.title} action={<TicketStatusBadge status={ticket.status} />} />
        {isClosed && <ClosedNotice />}
        <TicketMessages ticket={ticket} />
      </PageContent>
      {!isClosed && <TicketReplyBar ticketId={ticket.id} />}
      {/* After the bar, so that the last message comes to rest above it however high it has grown. */}
      <div ref={endMarker} />
    </Container>
  )
}

function TicketStatusBadge({ status }: Pick<Ticket, 'status'>) {
  return <Badge variant={ticketStatusBadgeVariant(status)}>{ticketStatusLabel(status)}</Badge>
}

/** Keeps the end of the conversation in view: when a message comes, and when the keyboard takes half the screen. */
function useEndMarker(responseCount: number) {
  const marker = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new message is what asks for the scroll
  useEffect(() => {
    // The optional chain covers a resize that comes when the marker isn't mounted.
    const show = () => void marker.current?.scrollIntoView({ behavior: 'smooth', block: 'end' })
    // Holds the height at the last resize, not the first. From 800 to 450 is below 640 and
    // scrolls; from 800 to 740 isn't and leaves the reader where they were. Growing back never
    // scrolls.
    let height = window.innerHeight
    const followKeyboard = () => {
      // The browser's own bars come and go too, but by less.
      if (window.innerHeight < height * 0.8) show()
      height = window.innerHeight
    }
    // Runs on mount as well as on a new count, so a conversation opens at its end.
    show()
    window.addEventListener('resize', followKeyboard)
    // The effect runs again for each new count; without this, every message would leave one more
    // listener behind.
    return () => window.removeEventListener('resize', followKeyboard)
  }, [responseCount])
  return marker
}

function ClosedNotice() {
  const { t } = useTranslation('tickets')
  return (
    <div className="flex flex-col gap-2 md:items-start">
      <InlineNotice icon={<Info />} message={t('ticketClosed')} className="w-full" />
      <Button asChild variant="outline">
        <Link to={TICKET_PATHS.create}>{t('createNewTicket')}</Link>
      </Button>
    </div>
  )
}

function TicketNotFound() {
  // Stands in for the whole page and offers the way back to the list, since there is no ticket to
  // show.
  const { t } = useTranslation('tickets')
  return (
    <PageStateScreen variant="not-found" title={t('notFound')} description={t('notFoundDescription')}>
      <Button asChild variant="outline">
        <Link to={TICKET_PATHS.list}>{t('title')}</Link>
      </Button>
    </PageStateScreen>
  )
}

/*
 * Lists the user's tickets, or an invitation to create one when there are none. The page loads the
 * list and registers a header action for a new ticket; the rows are split into active and closed,
 * and pressing one opens its conversation. Colours and labels of a row all derive from the
 * ticket's status.
 */
import { ChevronLeft, Plus, Ticket } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { SettingsPageBody } from '@/ui/screens/SettingsPageBody'
import { HELP_URL } from '../navigation/settings-menu'
import { useHeaderAction } from '../page/header-action.store'
import { Loaded } from '../page/Loaded'
import { ticketStatusIconColor, ticketStatusLabel, ticketStatusTextClass } from './ticket-look'
import { TICKET_PATHS } from './ticket-paths'
import { formatTicketDate, groupTickets, isTicketClosed, type TicketSummary } from './ticket-rules'
import { useTicketsQuery } from './tickets.query'

export function TicketsListPage() {
  const { t } = useTranslation('tickets')
  const navigate = useNavigate()
  const list = useTicketsQuery()
  // Registers the button with the page header instead of rendering it here, so a new ticket can be
  // started whether the list is loading, empty or full.
  useHeaderAction({
    id: 'tickets-create',
    label: t('newTicket'),
    icon: Plus,
    onClick: () => navigate(TICKET_PATHS.create),
  })
  return (
    <Container>
      <SettingsPageBody description={t('description')}>
        <Section flush>
          <Loaded query={list} placeholder={<ListSkeleton rows={5} leading="tile" />}>
            {(tickets) => (tickets.length > 0 ? <TicketRows tickets={tickets} /> : <NoTickets />)}
          </Loaded>
        </Section>
      </SettingsPageBody>
    </Container>
  )
}

function TicketRows({ tickets }: { tickets: readonly TicketSummary[] }) {
  const { t } = useTranslation('tickets')
  // Splits the tickets in two for the headings; the full list still goes to ActionList as items.
  const { active, closed } = groupTickets(tickets)
  const groups = [
    { id: 'active', label: t('groupActive'), items: active },
    { id: 'closed', label: t('groupClosed'), items: closed },
  ]
  // Headings appear only if both groups have tickets. Three active and two closed give two groups,
  // while three active and none closed give an empty groups array and so a plain list, without a
  // heading over nothing.
  return (
    <ActionList
      showDividers
      items={tickets}
      groups={active.length > 0 && closed.length > 0 ? groups : []}
      getKey={({ id }) => id}
      renderItem={(ticket) => <TicketRow ticket={ticket} />}
    />
  )
}

function TicketRow({ ticket: { id, title, status, updatedAt } }: { ticket: TicketSummary }) {
  const navigate = useNavigate()
  // A closed ticket keeps its place and stays pressable; only its title is dimmed. The subtitle
  // joins the status, in its own colour, with the date of the last update.
  return (
    <ActionListItem
      grouped
      title={title}
      titleClassName={isTicketClosed(status) ? 'text-ink-3' : undefined}
      subtitle={
        <>
          <span className={ticketStatusTextClass(status)}>{ticketStatusLabel(status)}</span> ·{' '}
          {formatTicketDate(updatedAt)}
        </>
      }
      leadingIcon={<Ticket aria-hidden />}
      leadingIconColor={ticketStatusIconColor(status)}
      trailingIcon={<ChevronLeft aria-hidden />}
      onClick={() => navigate(TICKET_PATHS.detail(id))}
    />
  )
}

function NoTickets() {
  const { t } = useTranslation('tickets')
  // Two ways on from an empty list: the form for a first ticket, or the help page. The help page
  // opens in a new tab, and noopener keeps it from reaching back to this window.
  return (
    <EmptyStatePanel title={t('noTickets')} description={t('noTicketsDescription')}>
      <div className="flex justify-center gap-2">
        <Button asChild>
          <Link to={TICKET_PATHS.create}>
            <Plus aria-hidden />
            {t('createTicket')}
          </Link>
        </Button>
        <Button asChild variant="outline">
          <a href={HELP_URL} target="_blank" rel="noopener noreferrer">
            {t('helpLink')}
          </a>
        </Button>
      </div>
    </EmptyStatePanel>
  )
}

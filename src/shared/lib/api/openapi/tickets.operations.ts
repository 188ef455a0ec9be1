/*
 * Declares the calls for a user's support tickets. The paths name no business, and a reply is
 * answered with the ticket, not with the new response alone.
 */
import { ApiOperations, data, json } from './operation'
import type { Ticket } from './records/tickets'

type Opening = Pick<Ticket, 'title' | 'message' | 'priority'>

export class TicketsApi extends ApiOperations {
  createTicket = this.operation('POST', '/v1/tickets', json<Opening>(), data<Ticket>())
  listTickets = this.operation('GET', '/v1/tickets', data<Ticket[]>())
  getTicket = this.operation('GET', '/v1/tickets/{id}', data<Ticket>())
  respondTicket = this.operation('POST', '/v1/tickets/{id}/respond', json<{ message: string }>(), data<Ticket>())
}

import { ApiOperations, json } from './operation'

export class TicketsApi extends ApiOperations {
  createTicket = this.operation('POST', '/v1/tickets', json())
  listTickets = this.operation('GET', '/v1/tickets')
  getTicket = this.operation('GET', '/v1/tickets/{id}')
  respondTicket = this.operation('POST', '/v1/tickets/{id}/respond', json())
}

import type { TicketPriority, TicketStatus } from '../enumerations'

export interface TicketResponse {
  id: string
  message: string
  createdAt: string
  /** Written by support, not by the user. */
  isAdminResponse: boolean
  responderName?: string | null
}

/** A user's conversation with support. It belongs to no business. */
export interface Ticket {
  id: string
  userId: string
  title: string
  /** The opening message. */
  message: string
  status: TicketStatus
  priority: TicketPriority
  responses?: TicketResponse[]
  createdAt: string
  updatedAt: string
}

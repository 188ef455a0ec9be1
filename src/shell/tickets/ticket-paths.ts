/**
 * Builds the ticket pages' addresses, encoding an id so that it stays one path segment.
 */
export const TICKET_PATHS = {
  list: '/tickets',
  create: '/tickets/create',
  detail: (id: string) => `/tickets/${encodeURIComponent(id)}`,
} as const

import type { ListMeta } from '../../pagination-meta'

/** What the service answers when it did what was asked. */
export interface ApiEnvelope<Data = unknown> {
  success: boolean
  data?: Data
  message?: string
}

export interface PagedEnvelope<Item = unknown> extends ApiEnvelope<Item[]> {
  meta?: ListMeta
}

/** Which part of a long list is asked for; the first page is 1. */
export interface Paging {
  page?: number
  limit?: number
}

/** What it answers when it did not. */
export interface ApiErrorBody {
  success: false
  message?: string
  error?: { code?: string; message?: string; fields?: Record<string, string[]>; details?: Record<string, unknown> }
}

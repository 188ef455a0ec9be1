import { isRecord } from '../../record'
import type { ApiEnvelope, PagedEnvelope } from './openapi/records/envelope'

/** The record inside an answer that may come bare or in an envelope. */
export function unwrapEnvelope<Data>(body: ApiEnvelope<Data>): Data | null
export function unwrapEnvelope(body: unknown): unknown {
  if (!isRecord(body)) return null
  if ('data' in body) return body.data ?? null
  return typeof body.id === 'string' ? body : null
}

/** One page of a list, as `useGrowingList` takes it. */
export const unwrapPage = <Item>({ data, meta }: PagedEnvelope<Item>) => ({
  items: Array.isArray(data) ? data : [],
  meta,
})

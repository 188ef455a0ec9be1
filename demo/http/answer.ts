import type { ListMeta } from '@/shared/lib/api/pagination-meta'
import { toIso } from '../clock'
import { Refusal } from './refusal'

/** An answer with more than its data. Whatever else an endpoint gives back becomes the data of the usual envelope. */
export class Answer {
  constructor(
    readonly body: { data?: unknown; meta?: ListMeta | Record<string, unknown>; [field: string]: unknown },
    readonly status = 200,
  ) {}
}

export const created = (data: unknown): Answer => new Answer({ data }, 201)

const readCount = (text: string | null, fallback: number): number => {
  const count = Math.trunc(Number(text))
  return count >= 1 ? count : fallback
}

/** The page that the request asks for; only its own items are turned into what travels. */
export function page<Item, Shown>(items: readonly Item[], query: URLSearchParams, show: (item: Item) => Shown): Answer {
  const limit = Math.min(readCount(query.get('limit'), 20), 100)
  const number = readCount(query.get('page'), 1)
  const total = items.length
  const meta = { page: number, limit, totalPages: Math.max(1, Math.ceil(total / limit)), totalItems: total, total }
  return new Answer({ data: items.slice((number - 1) * limit, number * limit).map(show), meta })
}

/** A list parameter, however it was written: `ids[]=a&ids[]=b`, `ids=a&ids=b`. */
export const readList = (query: URLSearchParams, name: string): string[] =>
  [...query.getAll(name), ...query.getAll(`${name}[]`)].filter(Boolean)

/** A bound of a window in time, as exactly as it was sent. */
export function readMoment(query: URLSearchParams, name: string): string | null {
  const text = query.get(name)
  if (!text) return null
  const moment = Date.parse(text)
  if (Number.isNaN(moment)) throw new Refusal(422, 'INVALID_WINDOW', 'بازه زمانی معتبر نیست.')
  return toIso(moment)
}

import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { isRecord } from '@/shared/record'
import { readCampaign } from './read-campaign'

export const CAMPAIGN_PAGE_SIZE = 10

export interface CampaignListPage {
  items: SmsCampaign[]
  /** 0 when the service doesn't say. */
  total: number
  page: number
  limit: number
}

const readRecord = (value: unknown) => (isRecord(value) ? value : {})
const readCount = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0)

/** The rows come in the envelope with their `meta`, or in a record of their own that holds the counts too. */
export function normalizeCampaignListPage(answer: unknown, page: number): CampaignListPage {
  const envelope = readRecord(answer)
  const meta = readRecord(envelope.meta)
  const holder = Array.isArray(envelope.data)
    ? { ...envelope, ...meta, total: meta.totalItems ?? meta.total ?? envelope.total }
    : readRecord(envelope.data)
  const { data, ...counts } = readRecord(holder)
  return {
    items: Array.isArray(data) ? data.map(readCampaign) : [],
    total: readCount(counts.total),
    page: readCount(counts.page) || page,
    limit: readCount(counts.limit) || CAMPAIGN_PAGE_SIZE,
  }
}

/** Without a total, a full page promises another. */
export const hasNextCampaignPage = ({ items, total, page, limit }: CampaignListPage): boolean =>
  total > 0 ? page * limit < total : items.length >= limit

/*
 * Sends requests below the finance path of one business through the shared client, so they pass
 * the same interceptors as the generated operations. The methods differ in verb and in the form of
 * answer they ask for; the path, the content type and `secure` are settled in one place.
 */
import type { RequestDescription } from '@/shared/lib/api/openapi/http-client'
import { ContentType } from '@/shared/lib/api/openapi/http-client'
import { fillPath } from '@/shared/lib/api/openapi/operation'
import { apiClient } from './api-client'

type FinanceRequest = Pick<RequestDescription, 'method' | 'query' | 'body' | 'format' | 'headers'>

function send<Answer>(businessId: string, subPath: string, request: FinanceRequest): Promise<Answer> {
  // The base path ends in a slash, so a sub-path starts without one. `request` is spread last: its
  // `text` or `blob` has to win over `json`.
  return apiClient.request<Answer>({
    path: `${fillPath('/v1/business/{businessId}/salon-finance/', { businessId })}${subPath}`,
    type: request.body === undefined ? undefined : ContentType.Json,
    secure: true,
    format: 'json',
    ...request,
  })
}

/** For the salon's books where no operation fits, such as tables that come as text. Sub-paths are sent as they are. */
export const salonFinanceClient = {
  get: (businessId: string, subPath: string, query?: object) =>
    send<unknown>(businessId, subPath, { method: 'GET', query }),
  // With a key, `mutationRetry` may repeat the POST after a lost answer; without one it doesn't.
  post: (businessId: string, subPath: string, body?: unknown, idempotencyKey?: string) =>
    send<unknown>(businessId, subPath, {
      method: 'POST',
      body,
      headers: idempotencyKey ? { 'Idempotency-Key': idempotencyKey } : {},
    }),
  text: (businessId: string, subPath: string, query?: object) =>
    send<string>(businessId, subPath, { method: 'GET', query, format: 'text' }),
  file: (businessId: string, subPath: string, query?: object) =>
    send<Blob>(businessId, subPath, { method: 'GET', query, format: 'blob' }),
}

/*
 * Answers each health route with a fixed status of ok, without reading any records.
 */
import { type Endpoint, open } from '../http/endpoint'

export const healthEndpoints: readonly Endpoint[] = [
  open('GET /health', () => ({ status: 'ok' })),
  open('GET /health/live', () => ({ status: 'ok' })),
  open('GET /health/ready', () => ({ status: 'ok' })),
]

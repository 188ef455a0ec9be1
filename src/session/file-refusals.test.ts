/*
 * Sends refusals in several forms through the app's own client and checks which message a caller
 * ends up with. The last case is no JSON, so the body stays a blob and the caller's fallback `نشد`
 * is shown.
 */
import { expect, test } from 'vitest'
import { getApiErrorMessage } from '@/shared/lib/api/api-errors'
import { apiClient } from './api-client'
import { installFakeService } from './fake-service'

const REFUSAL = JSON.stringify({ message: 'بازه معتبر نیست.' })

test.each([
  ['a file', new Blob([REFUSAL]), 'بازه معتبر نیست.'],
  ['a text', REFUSAL, 'بازه معتبر نیست.'],
  ['a foreign page', new Blob(['<html>']), 'نشد'],
])('a refusal that comes as %s', async (_, data, told) => {
  installFakeService(apiClient.instance, { 'GET /v1/file': () => ({ status: 422, data }) })
  const error = await apiClient
    .request({ method: 'GET', path: '/v1/file', format: 'blob', skipErrorToast: true })
    .catch((failure: unknown) => failure)
  expect(getApiErrorMessage(error, 'نشد')).toBe(told)
})

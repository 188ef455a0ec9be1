import { appConfig } from '@/shared/app-config'
import { HttpClient } from '@/shared/lib/api/openapi/http-client'
import { getAccessToken } from '@/shared/token-store'
import { installSessionStamp } from './account/session-stamp'
import { installRefreshInterceptor } from './account/token-refresh'
import { installReachabilityTracker } from './api-reachability'
import { installEarlyAnswers } from './early-answers'
import { installErrorToastInterceptor } from './error-toasts'
import { installFileRefusalReader } from './file-refusals'
import { installUnansweredWriteTracker } from './writes/unanswered-writes'

const { baseUrl, timeout } = appConfig.api
if (!baseUrl && globalThis.document) throw new Error('Set VITE_API_ORIGIN to the address of the REST service.')

export const apiClient = new HttpClient({
  baseURL: baseUrl.replace(/\/+$/, ''),
  timeout,
  withCredentials: false,
  // The service takes no cookies; looking for one would hold every request back.
  withXSRFToken: false,
  secure: true,
  securityWorker: () => {
    const token = getAccessToken()
    return token ? { headers: { Authorization: `Bearer ${token}` } } : undefined
  },
})

installEarlyAnswers(apiClient.instance)
installSessionStamp(apiClient.instance)
// A failure passes them in this order: a token that ran out is renewed before anybody speaks of a failure.
installFileRefusalReader(apiClient.instance)
installReachabilityTracker(apiClient.instance)
installRefreshInterceptor(apiClient)
installUnansweredWriteTracker(apiClient.instance)
installErrorToastInterceptor(apiClient)

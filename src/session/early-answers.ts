import type { AxiosInstance, InternalAxiosRequestConfig } from 'axios'
import { appConfig } from '@/shared/app-config'

/** An answer serves the first screen alone; after that it would be old news. */
const LIFETIME_MS = 10_000

interface EarlyAnswer {
  token: string
  askedAt: number
  /** Null unless the answer is good. */
  body: Promise<string | null>
}

const answers = new Map<string, EarlyAnswer>()

async function readGoodAnswer(address: string, token: string): Promise<string | null> {
  try {
    const answer = await fetch(address, {
      headers: { Accept: 'application/json', Authorization: `Bearer ${token}` },
      signal: AbortSignal.timeout(LIFETIME_MS),
    })
    return answer.status === 200 && answer.headers.get('Content-Type')?.includes('json') ? await answer.text() : null
  } catch {
    return null
  }
}

/** Asks the service before the client exists. The path is written as the client will write it, with its query. */
export function askEarly(path: string, token: string): void {
  const address = appConfig.api.baseUrl.replace(/\/+$/, '') + path
  answers.set(address, { token, askedAt: Date.now(), body: readGoodAnswer(address, token) })
}

async function takeAnswer(address: string, request: InternalAxiosRequestConfig): Promise<string | null> {
  // What was read before a write may not be true after it.
  if (request.method !== 'get') answers.clear()
  const early = answers.get(address)
  answers.delete(address)
  if (!early || Date.now() - early.askedAt > LIFETIME_MS) return null
  return request.headers.get('Authorization') === `Bearer ${early.token}` ? early.body : null
}

/** A good early answer stands in for the same question, once. Without one the request is sent, and fails, as usual. */
export function installEarlyAnswers(instance: AxiosInstance): void {
  instance.interceptors.request.use(async (request) => {
    const data = answers.size > 0 ? await takeAnswer(instance.getUri(request), request) : null
    if (data !== null)
      request.adapter = async (config) => ({ data, status: 200, statusText: 'OK', headers: {}, config })
    return request
  })
}

import axios, {
  AxiosError,
  type AxiosInstance,
  type AxiosRequestConfig,
  type CreateAxiosDefaults,
  type InternalAxiosRequestConfig,
} from 'axios'
import { emptyNullFields } from './null-fields'

declare module 'axios' {
  interface AxiosRequestConfig {
    /** The caller tells the user of a failure itself. */
    skipErrorToast?: boolean
  }
}

export const ContentType = {
  Json: 'application/json',
  JsonApi: 'application/vnd.api+json',
  FormData: 'multipart/form-data',
  UrlEncoded: 'application/x-www-form-urlencoded',
  Text: 'text/plain',
} as const
export type ContentType = (typeof ContentType)[keyof typeof ContentType]

export type ResponseFormat = 'json' | 'blob' | 'text'
export type HttpMethod = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

type TransportOptions = Omit<AxiosRequestConfig, 'url' | 'method' | 'params' | 'data' | 'responseType' | 'headers'>

/** What a caller may add to any request, or change about it. */
export interface RequestOptions extends TransportOptions {
  headers?: Record<string, string>
  type?: ContentType
  format?: ResponseFormat
  secure?: boolean
}

export interface RequestDescription extends RequestOptions {
  path: string
  method: HttpMethod
  query?: object
  body?: unknown
}

type RequestParams = TransportOptions & { method?: HttpMethod; headers?: Record<string, string> }

interface HttpClientSettings<SecurityData> extends CreateAxiosDefaults {
  securityWorker?: (securityData: SecurityData | null) => Promise<RequestParams | undefined> | RequestParams | undefined
  secure?: boolean
  format?: ResponseFormat
}

/** A text is judged by its start, since servers label any text as HTML by default; a file can't be read at once. */
function isWebPage(body: unknown): boolean {
  if (body instanceof Blob) return body.size > 0 && body.type.startsWith('text/html')
  return typeof body === 'string' && /^\s*<[!?a-z]/i.test(body)
}

/**
 * A proxy, a filter or a hotel's network may answer with a page of its own, under any status. That is no word of the
 * service, so the request fails as if nothing had come.
 */
function readBody(this: InternalAxiosRequestConfig, body: unknown): unknown {
  const foreignAnswer = () => new AxiosError('The answer is not from the service', AxiosError.ERR_NETWORK, this)
  if (isWebPage(body)) throw foreignAnswer()
  if ((this.responseType ?? 'json') !== 'json' || typeof body !== 'string' || body.trim() === '') return body
  try {
    return emptyNullFields(JSON.parse(body))
  } catch {
    throw foreignAnswer()
  }
}

/** The one way to the REST service. */
export class HttpClient<SecurityData = unknown> {
  readonly instance: AxiosInstance
  private securityData: SecurityData | null = null
  private readonly securityWorker: HttpClientSettings<SecurityData>['securityWorker']
  private readonly secure: boolean
  private readonly format: ResponseFormat | undefined

  constructor({ securityWorker, secure = false, format, ...transport }: HttpClientSettings<SecurityData> = {}) {
    this.instance = axios.create({ transformResponse: readBody, ...transport })
    this.securityWorker = securityWorker
    this.secure = secure
    this.format = format
  }

  setSecurityData(data: SecurityData | null): void {
    this.securityData = data
  }

  /** The later source wins, so a caller cannot replace the user's token; below both lie the transport's defaults. */
  mergeRequestParams(params: RequestParams, extra: RequestParams = {}): RequestParams {
    return {
      ...params,
      ...extra,
      method: params.method ?? extra.method,
      headers: { ...params.headers, ...extra.headers },
    }
  }

  stringifyFormItem(value: unknown): string {
    return typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value)
  }

  /** A list becomes its field's name repeated, without brackets. */
  createFormData(input: object): FormData {
    if (input instanceof FormData) return input
    const form = new FormData()
    for (const [name, value] of Object.entries(input)) {
      for (const item of Array.isArray(value) ? value : [value]) {
        if (item instanceof Blob) form.append(name, item)
        else if (item !== undefined) form.append(name, this.stringifyFormItem(item))
      }
    }
    return form
  }

  async request<Answer = unknown>(description: RequestDescription): Promise<Answer> {
    const { secure = this.secure, path, type, query, format = this.format, body, ...rest } = description
    const security = secure ? await this.securityWorker?.(this.securityData) : undefined
    const { headers, ...params } = this.mergeRequestParams(rest, security)
    const { data } = await this.instance.request<Answer>({
      ...params,
      url: path,
      params: query,
      data: this.prepareBody(body, type),
      headers: { ...headers, ...this.describeBody(type) },
      responseType: format,
    })
    return data
  }

  private prepareBody(body: unknown, type: ContentType | undefined): unknown {
    if (type === ContentType.FormData && typeof body === 'object' && body !== null) return this.createFormData(body)
    if (type === ContentType.Text && body != null && typeof body !== 'string') return JSON.stringify(body)
    return body
  }

  private describeBody(type: ContentType | undefined): Record<string, string> {
    // Only the transport knows the boundary between the parts of a form, so it writes that header itself.
    return type && type !== ContentType.FormData ? { 'Content-Type': type } : {}
  }
}

import { ContentType, type HttpClient, type HttpMethod, type RequestOptions } from './http-client'
import type { ApiEnvelope } from './records/envelope'

/*
 * Each operation of the REST service is one line:
 *
 *   updateBusinessCustomer = this.operation('PATCH', `${customers}/{id}`, json<CustomerPatch>(), data<Customer>())
 *
 * It is called with the fields of its path and query, then its body, then options for that one call:
 *
 *   customersApi.updateBusinessCustomer({ businessId, id }, { name }, { skipErrorToast: true })
 *
 * To type an operation, hand `query`, `json`, `form` and `data` their records. Until then they promise nothing.
 */

type Role = 'query' | 'json' | 'form' | 'answer'

interface Part<Kind extends Role = Role, Carried = unknown> {
  role: Kind
  /** Never set: it carries the type alone. */
  carries?: () => Carried
}

/** Sent in the address: beside the fields of the path, or alone where the path has none. */
export const query = <Fields extends object = Record<string, unknown>>(): Part<'query', Fields> => ({ role: 'query' })
export const json = <Body = unknown>(): Part<'json', Body> => ({ role: 'json' })
export const form = <Body extends object = Record<string, unknown>>(): Part<'form', Body> => ({ role: 'form' })
/** The record or list that comes in the answer's envelope. */
export const data = <Data>(): Part<'answer', ApiEnvelope<Data>> => ({ role: 'answer' })
/** The whole answer, where it is more or less than an ordinary envelope. */
export const answer = <Answer>(): Part<'answer', Answer> => ({ role: 'answer' })

type PathField<Path extends string> = Path extends `${string}{${infer Field}}${infer Rest}`
  ? Field | PathField<Rest>
  : never

type Carried<Parts extends Part[], Kind extends Role, Otherwise> = [Extract<Parts[number], { role: Kind }>] extends [
  never,
]
  ? Otherwise
  : Extract<Parts[number], { role: Kind }> extends { carries?: () => infer Type }
    ? Type
    : never

type Arguments<Path extends string, Parts extends Part[]> = [
  ...([PathField<Path>] extends [never]
    ? []
    : [fields: Record<PathField<Path>, string> & Carried<Parts, 'query', unknown>]),
  ...(Carried<Parts, 'json' | 'form', never> extends infer Body ? ([Body] extends [never] ? [] : [body: Body]) : []),
  ...([PathField<Path>] extends [never]
    ? [Carried<Parts, 'query', never>] extends [never]
      ? []
      : [query?: Carried<Parts, 'query', never>]
    : []),
  options?: RequestOptions,
]

type Operation<Path extends string, Parts extends Part[]> = (
  ...args: Arguments<Path, Parts>
) => Promise<Carried<Parts, 'answer', ApiEnvelope>>

/** A family of operations of the service. */
export class ApiOperations {
  constructor(readonly http: HttpClient) {}

  protected operation<const Path extends `/v1/${string}`, const Parts extends Part[]>(
    method: HttpMethod,
    path: Path,
    ...parts: Parts
  ): Operation<Path, Parts>
  protected operation(method: HttpMethod, path: string, ...parts: Part[]): (...args: never[]) => Promise<unknown> {
    const has = (role: Role) => parts.some((part) => part.role === role)
    const type = has('json') ? ContentType.Json : has('form') ? ContentType.FormData : undefined
    const pathHasFields = path.includes('{')

    // What an argument is follows from its place; each holds only what the types above allow there.
    return async (...args: RequestOptions[]) => {
      const fields = pathHasFields ? args.shift() : undefined
      const body = type && args.shift()
      const query = has('query') ? (pathHasFields ? leaveOutPathFields(path, fields) : args.shift()) : undefined
      return this.http.request({ path: fillPath(path, fields), method, query, body, type, format: 'json', ...args[0] })
    }
  }
}

const PATH_FIELD = /\{(\w+)\}/g

/**
 * Ids come from page addresses, and the user's token travels along: an id that held a slash, or was "..", would
 * reach another operation than the one meant.
 */
export function fillPath(path: string, fields: object = {}): string {
  return path.replace(PATH_FIELD, (_, name: string) => {
    const value = String(Reflect.get(fields, name) ?? '')
    if (['', '.', '..'].includes(value)) throw new Error(`"${value}" is no ${name} for ${path}`)
    return encodeURIComponent(value)
  })
}

function leaveOutPathFields(path: string, fields: object = {}): object {
  return Object.fromEntries(Object.entries(fields).filter(([name]) => !path.includes(`{${name}}`)))
}

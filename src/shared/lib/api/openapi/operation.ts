import { ContentType, type HttpClient, type HttpMethod, type RequestOptions } from './http-client'
import type { ApiEnvelope, PagedEnvelope } from './records/envelope'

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
/** The record or list that comes in the answer's envelope; `page` is a list that comes in pages. */
export const data = <Data>(): Part<'answer', ApiEnvelope<Data>> => ({ role: 'answer' })
export const page = <Item>(): Part<'answer', PagedEnvelope<Item>> => ({ role: 'answer' })
/** An answer that fits neither, as a whole. */
export const answer = <Whole>(): Part<'answer', Whole> => ({ role: 'answer' })

type PathField<Path extends string> = Path extends `${string}{${infer Field}}${infer Rest}`
  ? Field | PathField<Rest>
  : never

type TypeOf<APart> = APart extends { carries?: () => infer Type } ? Type : never

/** What the part of that role carries; `never` without such a part. */
type Carried<Parts extends Part[], Kind extends Role> = TypeOf<Extract<Parts[number], { role: Kind }>>

type IfNone<Type, Then, Else> = [Type] extends [never] ? Then : Else

type Arguments<Fields extends string, Query, Body> = [
  ...IfNone<Fields, [], [fields: Record<Fields, string> & IfNone<Query, unknown, Query>]>,
  ...IfNone<Body, [], [body: Body]>,
  ...IfNone<Fields, IfNone<Query, [], [query?: Query]>, []>,
  options?: RequestOptions,
]

type Operation<Path extends string, Parts extends Part[]> = (
  ...args: Arguments<PathField<Path>, Carried<Parts, 'query'>, Carried<Parts, 'json' | 'form'>>
) => Promise<IfNone<Carried<Parts, 'answer'>, ApiEnvelope, Carried<Parts, 'answer'>>>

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
function fillPath(path: string, fields: object = {}): string {
  return path.replace(PATH_FIELD, (_, name: string) => {
    const value = String(Reflect.get(fields, name) ?? '')
    if (['', '.', '..'].includes(value)) throw new Error(`"${value}" is no ${name} for ${path}`)
    return encodeURIComponent(value)
  })
}

function leaveOutPathFields(path: string, fields: object = {}): object {
  return Object.fromEntries(Object.entries(fields).filter(([name]) => !path.includes(`{${name}}`)))
}

import type { ZodType } from 'zod'
import type { PermissionCode } from '../permissions'
import type { Salon, StoredBusiness, StoredMember, StoredUser } from '../salon'
import type { Table } from '../table'
import { invalid, notAllowed, notFound, notSignedIn, Refusal } from './refusal'

/** What every endpoint is handed. */
export interface Call {
  salon: Salon
  query: URLSearchParams
  params: Record<string, string>
  /** The last parameter of the path. */
  id: string
  /** The sent record; refused when it isn't what the endpoint expects. */
  read: <Body>(schema: ZodType<Body>) => Body
  files: (field: string) => File[]
  header: (name: string) => string | null
  bearer: string | null
  /** The address under which the caller knows the salon. */
  origin: string
}

export interface UserCall extends Call {
  user: StoredUser
  sessionId: string
}

export interface BusinessCall extends UserCall {
  business: StoredBusiness
  member: StoredMember
  can: (code: PermissionCode) => boolean
  /** The business's own record with the id of the path, or another one; those of other businesses don't exist. */
  find: <T extends { id: string; businessId: string }>(table: Table<T>, id?: string) => T
}

/** One code, any one of several, or just belonging to the business. */
export type Rights = PermissionCode | readonly PermissionCode[] | 'member' | 'owner'

export interface Endpoint {
  method: string
  path: string
  access: 'open' | 'signed in' | Rights
  run: (call: Call) => unknown
}

function define(route: string, base: string, access: Endpoint['access'], run: Endpoint['run']): Endpoint {
  const [method = '', path = ''] = route.split(' ')
  return { method, path: `/v1${base}${path}`.replace(/\/$/, ''), access, run }
}

/** For everyone, signed in or not. */
export const open = (route: string, run: (call: Call) => unknown): Endpoint => define(route, '', 'open', run)

/** For whoever is signed in. */
export const signedIn = (route: string, run: (call: UserCall) => unknown): Endpoint =>
  define(route, '', 'signed in', (call) => run(identify(call)))

/** Below `/v1/business/:businessId`, for members with the rights. */
export const inBusiness = (route: string, rights: Rights, run: (call: BusinessCall) => unknown): Endpoint =>
  define(route, '/business/:businessId', rights, (call) => run(enter(identify(call), rights)))

export function identify(call: Call): UserCall {
  const token = call.salon.accessTokens.get(call.bearer ?? '')
  const session = token && call.salon.sessions.get(token.sessionId)
  const user = session && call.salon.users.get(session.userId)
  if (!token || !session || !user) throw notSignedIn()
  if (token.expiresAt <= call.salon.clock.now()) {
    throw new Refusal(401, 'TOKEN_EXPIRED', 'نشست شما منقضی شده است. دوباره وارد شوید.')
  }
  return { ...call, user, sessionId: session.id }
}

/** A suspended or unfinished account can sign in, and do nothing with it. */
export function requireActive({ status }: StoredUser): void {
  if (status !== 'active') throw notAllowed('حساب شما فعال نیست. با پشتیبانی تماس بگیرید.')
}

function enter(call: UserCall, rights: Rights): BusinessCall {
  const { salon, user } = call
  const business = salon.businesses.get(call.params.businessId ?? '')
  const member = business && salon.members.where('businessId', business.id).find((one) => one.userId === user.id)
  if (!business || !member?.isActive) throw notFound('کسب‌وکار پیدا نشد.')
  requireActive(user)
  const can = (code: PermissionCode) => member.permissions.includes(code)
  if (!holds(rights, can, business.ownerId === user.id)) throw notAllowed()
  return {
    ...call,
    business,
    member,
    can,
    find: (table, id = call.id) => {
      const record = table.get(id)
      if (record?.businessId !== business.id) throw notFound()
      return record
    },
  }
}

function holds(rights: Rights, can: BusinessCall['can'], isOwner: boolean): boolean {
  if (rights === 'member') return true
  if (rights === 'owner') return isOwner
  return [rights].flat().some((code) => can(code))
}

/** Reads a record by its schema; what doesn't fit is told field by field. */
export function readFields<Fields>(sent: unknown, schema: ZodType<Fields>): Fields {
  const result = schema.safeParse(sent)
  if (result.success) return result.data
  const fields: Record<string, string[]> = {}
  for (const { path, message } of result.error.issues) {
    const field = path.join('.') || 'body'
    fields[field] = [...(fields[field] ?? []), message]
  }
  throw invalid(fields)
}

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null

/** The paths of the sent fields that are missing in what a schema made of them: it drops those that it doesn't know. */
function findDropped(sent: unknown, read: unknown, path = ''): string[] {
  if (!isRecord(sent) || !isRecord(read)) return []
  return Object.entries(sent).flatMap(([name, value]) =>
    Object.hasOwn(read, name) ? findDropped(value, read[name], `${path}${name}.`) : [path + name],
  )
}

/** A body is stored whole or refused: a field that was dropped would pass for saved. */
export function readBody<Body>(sent: unknown, schema: ZodType<Body>): Body {
  const body = readFields(sent, schema)
  const dropped = findDropped(sent, body)
  if (dropped.length)
    throw invalid(Object.fromEntries(dropped.map((field) => [field, [`فیلد ${field} ناشناخته است.`]])))
  return body
}

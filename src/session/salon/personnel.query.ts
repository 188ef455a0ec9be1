/*
 * Reads the team of a business: pages of members, one member's detail, open invitations, the
 * signed-in user's own record and a member's permission codes. Key builders name the cache
 * entries, plain fetchers turn answers into simple values, and hooks join the two and wait for
 * `useBusinessQueryEnabled`. The list keys begin with `personnelQueryKeys.all`, so invalidating
 * that prefix reaches lists and details together; member permissions have a root of their own and
 * need their own invalidation.
 */
import { type QueryMeta, useQuery } from '@tanstack/react-query'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { BusinessPersonnel, PersonnelInvite } from '@/shared/lib/api/openapi/records/personnel'
import type { ListMeta } from '@/shared/lib/api/pagination-meta'
import { unwrapPage } from '@/shared/lib/api/unwrap-envelope'
import { isRecord } from '@/shared/record'
import { readSearch } from '@/shared/search'
import { useAuth } from '../account/AuthContext'
import { QUIET, quietly } from '../error-toasts'
import { inviteLinksApi, memberPermissionsApi, personnelApi } from '../operations'
import { useHasPermission } from '../workspace/PermissionsContext'
import { PERMISSIONS } from '../workspace/permission-catalogue'
import { useBusinessQueryEnabled, useWorkspace } from '../workspace/WorkspaceContext'
import { findOwnerUserId } from './personnel-names'
import { useBusinessServices } from './services.query'

/**
 * `as const` keeps the literals, from which the union type below is derived; a new filter is added
 * here alone.
 */
export const PERSONNEL_STATUS_FILTERS = ['all', 'active', 'inactive'] as const
export type PersonnelStatusFilter = (typeof PERSONNEL_STATUS_FILTERS)[number]

export const PERSONNEL_PAGE_SIZE = 10
/**
 * Default limit for both the list key and the request. The two must agree, or a cached page would
 * be filed under a limit it wasn't read with.
 */
const WHOLE_TEAM = 100

type Id = string | null | undefined

export interface PersonnelFilters {
  search?: string
  isActive?: boolean
  page?: number
  limit?: number
}

export interface PersonnelPage {
  items: BusinessPersonnel[]
  meta?: ListMeta
}

export const personnelListQueryKeys = {
  all: ['business', 'personnel', 'list'] as const,
  // Prefix of every page of one business, whatever its filters; use it to reach them together.
  ofBusiness: (businessId: string) => [...personnelListQueryKeys.all, businessId] as const,
  // Defaults are filled in before the key is built, so `{}` and `{ page: 1 }` share an entry. For
  // business "b" the part after the prefix is "b", "", "all", 1, 100; with `{ isActive: true,
  // page: 2 }` it is "b", "", "true", 2, 100.
  byBusiness: (businessId: string, { search = '', isActive, page = 1, limit = WHOLE_TEAM }: PersonnelFilters = {}) =>
    [...personnelListQueryKeys.ofBusiness(businessId), search, String(isActive ?? 'all'), page, limit] as const,
}

/** The ids after the subject, or "none" while one of them is missing. */
const personnelKey = (subject: string, ...ids: Id[]) =>
  ['business', 'personnel', subject, ...(ids.every(Boolean) ? ids : ['none'])] as const

/**
 * With a missing id the whole tail collapses: `detail('b', undefined)` ends in "detail", "none",
 * without the business.
 */
export const personnelQueryKeys = {
  all: ['business', 'personnel'] as const,
  detail: (businessId: string, memberId: Id) => personnelKey('detail', businessId, memberId),
  workingHours: (businessId: string, memberId: Id) => personnelKey('working-hours', businessId, memberId),
  invites: (businessId: string) => personnelKey('invites', businessId),
  report: (businessId: string, memberId: Id, window: string) => personnelKey('report', businessId, memberId, window),
  self: (businessId: string, userId: Id) => personnelKey('self', businessId, userId),
}

/**
 * Both ids give way to "none" while the user is unknown, so the key keeps its length.
 */
export const memberPermissionsQueryKey = (businessId: string, userId: Id) =>
  ['personnel-member-permissions', ...(userId ? [businessId, userId] : ['none', 'none'])] as const

/**
 * Tests the type, not truthiness, so that `false` survives as a filter; a word such as "all"
 * becomes undefined.
 */
export const toActiveFilter = (value: unknown): boolean | undefined => (typeof value === 'boolean' ? value : undefined)

export async function fetchPersonnelPage(
  businessId: string,
  { page = 1, limit = WHOLE_TEAM, search, isActive }: PersonnelFilters = {},
  signal?: AbortSignal,
  options?: QueryMeta,
): Promise<PersonnelPage> {
  // An empty result leaves `search` out of the question altogether, because spreading an empty
  // string adds no property.
  const wanted = readSearch(search ?? '')
  const question = { businessId, page, limit, ...(wanted && { search: wanted }), isActive: toActiveFilter(isActive) }
  // `options` is spread last, so a signal inside it would replace the one passed separately.
  return unwrapPage(await personnelApi.listBusinessPersonnel(question, { signal, ...options }))
}

interface Options {
  enabled?: boolean
  refetchOnMount?: 'always'
}

export function usePersonnelDetailQuery(
  businessId: string,
  memberId: Id,
  { enabled = true, ...options }: Options = {},
) {
  // Without this permission the query stays disabled, and callers see no data rather than an
  // error.
  const canRead = useHasPermission(PERMISSIONS.PERSONNEL_READ)
  return useQuery({
    ...options,
    queryKey: personnelQueryKeys.detail(businessId, memberId),
    queryFn: async ({ signal }) => {
      // The empty id only satisfies the type: `enabled` is false while `memberId` is missing, so
      // no automatic fetch sends it.
      const target = { businessId, id: memberId ?? '' }
      // TanStack Query treats undefined as a failed read, so a missing record is stored as null.
      return (await personnelApi.getBusinessPersonnel(target, quietly(signal))).data ?? null
    },
    enabled: useBusinessQueryEnabled({ businessId, enabled: enabled && canRead && Boolean(memberId) }),
  })
}

export function usePersonnelInvitesQuery(businessId: string, { enabled, ...options }: Options = {}) {
  return useQuery({
    ...options,
    queryKey: personnelQueryKeys.invites(businessId),
    queryFn: async ({ signal }) => {
      const target = { businessId }
      return (await inviteLinksApi.listPersonnelInvites(target, quietly(signal))).data ?? []
    },
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
  })
}

/** Invitations that nobody has accepted yet. */
export const getPendingInvites = (invites: readonly PersonnelInvite[]): PersonnelInvite[] =>
  invites.filter(({ isActive, acceptedAt }) => isActive && !acceptedAt)

/** What an invited member can be asked to do. */
export const useInviteServicesQuery = (businessId: string, { enabled }: Options = {}) =>
  useBusinessServices(businessId, { enabled, meta: QUIET })

/** The signed-in user's own record in the team, or null. */
export function useSelfPersonnel(businessId: string, { enabled = true }: Options = {}) {
  // This is an account id. It is matched against `member.id` below, not against the id of the
  // personnel record.
  const userId = useAuth().user?.id
  return useQuery({
    queryKey: personnelQueryKeys.self(businessId, userId),
    queryFn: async ({ signal }) => {
      // Asks with the defaults, page 1 of up to 100 members of either status, and caches just the
      // match under its own key.
      const { items } = await fetchPersonnelPage(businessId, {}, signal, QUIET)
      return items.find(({ member }) => member?.id === userId) ?? null
    },
    enabled: useBusinessQueryEnabled({ businessId, enabled: enabled && Boolean(userId) }),
  })
}

/** Lists may leave the owner out of their records; the detail of any member names them. */
export function useBusinessOwnerUserId(
  businessId: string,
  members: readonly BusinessPersonnel[],
  { enabled = true }: Options = {},
): string | undefined {
  const { user } = useAuth()
  const { businessMeta } = useWorkspace()
  // An owner found in the given records settles the matter and keeps the detail request from being
  // sent.
  const listed = findOwnerUserId(members)
  // Any member will do, so the first is taken; an empty list gives no id and leaves the query
  // disabled.
  const { data } = usePersonnelDetailQuery(businessId, members[0]?.id, { enabled: enabled && !listed })
  // The order is list, then detail, then the signed-in user if the workspace marks them as owner.
  // The last step still answers when the detail may not be read.
  return listed ?? data?.owner?.id ?? (businessMeta?.isOwner ? user?.id : undefined)
}

/** The service sends the codes bare or inside a record. */
export function readPermissionCodes(data: unknown): string[] {
  // The array test sends a bare list straight through, so `permissionKeys` is looked up on plain
  // records only.
  const codes = isRecord(data) && !Array.isArray(data) ? data.permissionKeys : data
  // Entries that aren't strings are dropped: `['a', 1]` gives `['a']`, and null gives an empty
  // list.
  return Array.isArray(codes) ? codes.filter((code) => typeof code === 'string') : []
}

/**
 * Usable outside components; a failed request rejects here and isn't turned into an empty list of
 * codes.
 */
export async function readMemberPermissions(
  target: { businessId: string; userId: string },
  options?: RequestOptions,
): Promise<string[]> {
  return readPermissionCodes((await memberPermissionsApi.getBusinessMemberPermissions(target, options)).data)
}

export function useMemberPermissions(businessId: string, userId: Id, { enabled = true, ...options }: Options = {}) {
  return useQuery({
    ...options,
    queryKey: memberPermissionsQueryKey(businessId, userId),
    queryFn: ({ signal }) => readMemberPermissions({ businessId, userId: userId ?? '' }, quietly(signal)),
    enabled: useBusinessQueryEnabled({ businessId, enabled: enabled && Boolean(userId) }),
  })
}

import { mutationOptions, type QueryClient } from '@tanstack/react-query'
import { toPersianDigits } from '@/shared/digits'
import type {
  BusinessPersonnel,
  CreatedPersonnelInvite,
  CreatePersonnelInviteRequest,
  PersonnelChanges,
} from '@/shared/lib/api/openapi/records/personnel'
import { layTicksOver, type Ticks } from '@/shared/ticks'
import { i18n } from '@/texts'
import { QUIET } from '../error-toasts'
import { inviteLinksApi, memberPermissionsApi, personnelApi } from '../operations'
import { removeFromListCache, updateQueriesData } from '../query-helpers'
import {
  assignableStaffQueryKeys,
  availableSlotsQueryKeys,
  BUSINESSES_QUERY_KEY,
  servicesQueryKeys,
  smsQueryKeys,
} from '../query-keys'
import { sendOnce } from '../writes/send-once'
import { applyWrite, readAfterFailure } from '../writes/write-effects'
import { businessWriteKey } from '../writes/write-key'
import { takeTurnAtAssignments } from './assignment-line'
import {
  memberPermissionsQueryKey,
  type PersonnelPage,
  personnelListQueryKeys,
  personnelQueryKeys,
  readMemberPermissions,
} from './personnel.query'
import { getAssignedServiceIds } from './personnel-names'

/** Who does what decides also who can be booked, and when. */
const STALE_AFTER_CHANGE = [personnelQueryKeys.all, assignableStaffQueryKeys.all, availableSlotsQueryKeys.all]

/** For pages that change the team by another way, as by handing out a service. */
export function invalidateAfterPersonnelChange(cache: QueryClient): void {
  applyWrite(cache, { staleKeys: STALE_AFTER_CHANGE })
}

function changePages(
  cache: QueryClient,
  businessId: string,
  change: (items: BusinessPersonnel[]) => BusinessPersonnel[],
): void {
  updateQueriesData<PersonnelPage>(
    cache,
    personnelListQueryKeys.ofBusiness(businessId),
    (page) => page && { ...page, items: change(page.items) },
  )
}

interface Target {
  businessId: string
  personnelId: string
}

const toFields = ({ businessId, personnelId }: Target) => ({
  businessId,
  id: personnelId,
})

function applyMemberChanges(
  cache: QueryClient,
  { businessId, personnelId }: Target,
  changes: Partial<BusinessPersonnel>,
) {
  applyWrite(cache, {
    staleKeys: STALE_AFTER_CHANGE,
    patch: () => {
      changePages(cache, businessId, (items) =>
        items.map((item) => (item.id === personnelId ? { ...item, ...changes } : item)),
      )
      cache.setQueryData<BusinessPersonnel | null>(
        personnelQueryKeys.detail(businessId, personnelId),
        (member) => member && { ...member, ...changes },
      )
    },
  })
}

export function updatePersonnelMutation(businessId: string, personnelId: string) {
  const mutationKey = [...businessWriteKey(businessId, 'updatePersonnel'), personnelId]
  return mutationOptions({
    mutationKey,
    // One after the other: an older text whose request is repeated would take the place of the newer one.
    scope: { id: mutationKey.join() },
    mutationFn: async (changes: PersonnelChanges) =>
      personnelApi.updateBusinessPersonnel(toFields({ businessId, personnelId }), changes),
    onSuccess: (_, changes, __, { client }) => applyMemberChanges(client, { businessId, personnelId }, changes),
    onError: (error, _, __, { client }) => readAfterFailure(client, error, STALE_AFTER_CHANGE),
  })
}

/** Who deactivates herself loses the business: nothing of it is asked for again, since all would be refused. */
export const deactivateSelfMutation = (businessId: string, personnelId: string) =>
  mutationOptions({
    ...updatePersonnelMutation(businessId, personnelId),
    onSuccess: (_, __, ___, { client }) => {
      for (const queryKey of STALE_AFTER_CHANGE) void client.invalidateQueries({ queryKey, refetchType: 'none' })
      applyWrite(client, { staleKeys: [BUSINESSES_QUERY_KEY] })
    },
    onError: (error, _, __, { client }) => readAfterFailure(client, error, [BUSINESSES_QUERY_KEY]),
  })

/** The service keeps a member's list as a whole, so the ticks are laid over the one that it holds by then. */
async function changeAssignedServices(target: Target, ticks: Ticks) {
  const { data } = await personnelApi.getBusinessPersonnel(toFields(target))
  const serviceIds = layTicksOver(getAssignedServiceIds(data ?? {}), ticks)
  await personnelApi.assignBusinessPersonnelServices(toFields(target), { serviceIds })
  return serviceIds.map((id) => ({ id }))
}

export const changeAssignedServicesMutation = (businessId: string, personnelId: string) => {
  const target = { businessId, personnelId }
  const mutationKey = [...businessWriteKey(businessId, 'changeAssignedServices'), personnelId]
  return mutationOptions({
    mutationKey,
    // The turn orders single requests. One that fails and is sent again would come after a later tick and undo it, so
    // the writes as a whole keep their order too.
    scope: { id: mutationKey.join() },
    mutationFn: (ticks: Ticks) => takeTurnAtAssignments(() => changeAssignedServices(target, ticks)),
    onSuccess: (assignedServices, _, __, { client }) => applyMemberChanges(client, target, { assignedServices }),
    // It may be a service that is gone.
    onError: (error, _, __, { client }) =>
      readAfterFailure(client, error, [...STALE_AFTER_CHANGE, servicesQueryKeys.all]),
  })
}

export const deletePersonnelMutation = mutationOptions({
  mutationKey: ['deletePersonnel'],
  mutationFn: async (target: Target) => personnelApi.deleteBusinessPersonnel(toFields(target)),
  onSuccess: (_, { businessId, personnelId }, __, { client }) =>
    applyWrite(client, {
      staleKeys: STALE_AFTER_CHANGE,
      patch: () => changePages(client, businessId, (items) => items.filter(({ id }) => id !== personnelId)),
      removedId: personnelId,
    }),
  onError: (error, _, __, { client }) => readAfterFailure(client, error, STALE_AFTER_CHANGE),
})

export interface NewInvite {
  businessId: string
  body: CreatePersonnelInviteRequest
}

/** An invitation is an SMS to somebody outside, so it must not go out twice. */
function sendInvite({ businessId, body }: NewInvite): Promise<CreatedPersonnelInvite> {
  const { phone } = body
  return sendOnce({
    subject: ['createPersonnelInvite', businessId, phone],
    asks: body,
    // The form tells of a refusal, under the field that it is about.
    send: async (options) =>
      (await inviteLinksApi.createPersonnelInvite({ businessId }, body, { ...options, ...QUIET })).data ?? {},
    // The list tells no more of a number than its end, and no link.
    lookUp: async (options) => {
      const { data = [] } = await inviteLinksApi.listPersonnelInvites({ businessId }, options)
      return data
        .filter(({ isActive, acceptedAt }) => isActive || acceptedAt)
        .filter(({ invitedPhoneSuffix }) => phone.endsWith(invitedPhoneSuffix ?? ''))
        .map(({ id, invitedDisplayName }) => ({ id, link: null, name: invitedDisplayName?.trim() }))
    },
    isResult: ({ name }) => name === body.invitedDisplayName,
    describe: ({ name }) => ({
      name: i18n.t('personnel:inviteWizard.named', { name, phone: toPersianDigits(phone) }),
      path: '/personnel',
    }),
  })
}

export const createPersonnelInviteMutation = (businessId: string) =>
  mutationOptions({
    mutationKey: businessWriteKey(businessId, 'createPersonnelInvite'),
    mutationFn: sendInvite,
    onSuccess: (_, __, ___, { client }) =>
      applyWrite(client, { staleKeys: [personnelQueryKeys.invites(businessId), smsQueryKeys.business(businessId)] }),
    // What is gone may be a service that she was to perform.
    onError: (error, _, __, { client }) =>
      readAfterFailure(client, error, [personnelQueryKeys.invites(businessId), servicesQueryKeys.all]),
  })

interface InviteTarget {
  businessId: string
  inviteId: string
}

export const revokePersonnelInviteMutation = mutationOptions({
  mutationKey: ['revokePersonnelInvite'],
  mutationFn: async ({ businessId, inviteId }: InviteTarget) =>
    inviteLinksApi.revokePersonnelInvite({ businessId, id: inviteId }),
  onSuccess: (_, { businessId, inviteId }, __, { client }) => {
    const queryKey = personnelQueryKeys.invites(businessId)
    applyWrite(client, { staleKeys: [queryKey], patch: () => removeFromListCache(client, queryKey, inviteId) })
  },
  onError: (error, { businessId }, _, { client }) =>
    readAfterFailure(client, error, [personnelQueryKeys.invites(businessId)]),
})

/** The service keeps a member's rights as a whole too. What is sent holds only those that the user may give. */
export const changeMemberPermissionsMutation = (businessId: string, userId: string, grantable: readonly string[]) => {
  const queryKey = memberPermissionsQueryKey(businessId, userId)
  const mutationKey = [...businessWriteKey(businessId, 'changeMemberPermissions'), userId]
  return mutationOptions({
    mutationKey,
    scope: { id: mutationKey.join() },
    mutationFn: async (ticks: Ticks) => {
      const target = { businessId, userId }
      const codes = layTicksOver(await readMemberPermissions(target), ticks)
      const permissionKeys = codes.filter((code) => grantable.includes(code))
      await memberPermissionsApi.updateBusinessMemberPermissions(target, { permissionKeys })
      return permissionKeys
    },
    onSuccess: (codes, _, __, { client }) =>
      applyWrite(client, { staleKeys: [queryKey], patch: () => client.setQueryData(queryKey, codes) }),
    // A refusal too may mean that the codes on the screen are no longer the member's.
    onError: (_, __, ___, { client }) => applyWrite(client, { staleKeys: [queryKey] }),
  })
}

import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import type {
  BusinessPersonnel,
  CreatedPersonnelInvite,
  CreatePersonnelInviteRequest,
  PersonnelChanges,
} from '@/shared/lib/api/openapi/records/personnel'
import { layTicksOver, type Ticks } from '@/shared/ticks'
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
import { findUnheard, type LookUpOptions, sendOnce } from '../writes/send-once'
import type { IsRecent } from '../writes/tries'
import { applyWrite, readAfterFailure } from '../writes/write-effects'
import { businessWriteKey } from '../writes/write-key'
import { storeAssignedServices, takeTurnAtAssignments } from './assignment-line'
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

export const useUpdatePersonnel = (businessId: string, personnelId: string) =>
  useMutation(updatePersonnelMutation(businessId, personnelId))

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
  await storeAssignedServices(toFields(target), serviceIds)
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

export interface SentInvite extends CreatedPersonnelInvite {
  /** An earlier press had sent it, as the form stood then. */
  isEarlier?: boolean
  /** Other numbers that the same form has invited before, without an answer. */
  alsoInvited?: readonly string[]
}

/** The list tells the end of an invitation's number, but neither its link nor all that it says. */
async function findInvites({ businessId, body }: NewInvite, options: LookUpOptions, isRecent: IsRecent) {
  const { data = [] } = await inviteLinksApi.listPersonnelInvites({ businessId }, options)
  return data
    .filter(isRecent)
    .filter(({ isActive, acceptedAt }) => isActive || acceptedAt)
    .filter(({ invitedPhoneSuffix, invitedDisplayName }) =>
      invitedPhoneSuffix
        ? body.phone.endsWith(invitedPhoneSuffix)
        : invitedDisplayName?.trim() === body.invitedDisplayName,
    )
    .map(({ id }) => ({ id, link: null }))
}

const toInviteSubject = ({ businessId, body }: NewInvite) => ['createPersonnelInvite', `${businessId} ${body.phone}`]

const findUnheardInvite = (invite: NewInvite) =>
  findUnheard(toInviteSubject(invite), { lookUp: (options, isRecent) => findInvites(invite, options, isRecent) })

/**
 * An invitation is an SMS to somebody outside, so it must not go out twice. A second press for the same number is the
 * same write, even if the form was corrected in between. The form tells of a failure, under the field that it is about.
 */
async function sendInvite(invite: NewInvite, pressed: Map<string, NewInvite>): Promise<SentInvite> {
  const { businessId, body } = invite
  const others = [...pressed.values()].filter(({ body: { phone } }) => phone !== body.phone)
  pressed.set(body.phone, invite)
  const alsoInvited: string[] = []
  const sent = await sendOnce<SentInvite, SentInvite & { id: string }>({
    subject: toInviteSubject(invite),
    says: { ...body, serviceIds: [...body.serviceIds].sort() },
    // After a lost answer she may correct the number. The first one may then hold an invitation that nobody knows of,
    // so it is looked up before the next is sent.
    ahead: async () => {
      for (const other of others) {
        const { phone } = other.body
        if (await findUnheardInvite(other)) alsoInvited.push(phone)
        // Not looked up a second time: the list tells only the end of a number, so this invitation could be taken for
        // that one.
        else pressed.delete(phone)
      }
    },
    send: async (options) =>
      (await inviteLinksApi.createPersonnelInvite({ businessId }, body, { ...options, ...QUIET })).data ?? {},
    // The held list may lack her last invitation, which would then pass for this one.
    lookUp: (options, isRecent) => findInvites(invite, options, isRecent),
    adopt: async (found, { isCorrected }) => ({ ...found, isEarlier: isCorrected }),
  })
  return { ...sent, alsoInvited }
}

export const inviteWriteKey = (businessId: string) => businessWriteKey(businessId, 'createPersonnelInvite')

/** `pressed` belongs to the open form: what it was sent with, by number. */
const createPersonnelInviteMutation = (businessId: string, pressed: Map<string, NewInvite>) =>
  mutationOptions({
    mutationKey: inviteWriteKey(businessId),
    mutationFn: (invite: NewInvite) => sendInvite(invite, pressed),
    onSuccess: (_, __, ___, { client }) =>
      applyWrite(client, { staleKeys: [personnelQueryKeys.invites(businessId), smsQueryKeys.business(businessId)] }),
    // What is gone may be a service that she was to perform.
    onError: (error, _, __, { client }) =>
      readAfterFailure(client, error, [personnelQueryKeys.invites(businessId), servicesQueryKeys.all]),
  })

export function useCreatePersonnelInvite(businessId: string) {
  const [pressed] = useState(() => new Map<string, NewInvite>())
  return useMutation(createPersonnelInviteMutation(businessId, pressed))
}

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

/** The service keeps a member's rights as a whole too. Those that the user can't give are not hers to take either. */
export const changeMemberPermissionsMutation = (businessId: string, userId: string) => {
  const queryKey = memberPermissionsQueryKey(businessId, userId)
  const mutationKey = [...businessWriteKey(businessId, 'changeMemberPermissions'), userId]
  return mutationOptions({
    mutationKey,
    scope: { id: mutationKey.join() },
    mutationFn: async (ticks: Ticks) => {
      const target = { businessId, userId }
      const permissionKeys = layTicksOver(await readMemberPermissions(target), ticks)
      await memberPermissionsApi.updateBusinessMemberPermissions(target, { permissionKeys })
      return permissionKeys
    },
    onSuccess: (codes, _, __, { client }) =>
      applyWrite(client, { staleKeys: [queryKey], patch: () => client.setQueryData(queryKey, codes) }),
    // A refusal too may mean that the codes on the screen are no longer the member's.
    onError: (_, __, ___, { client }) => applyWrite(client, { staleKeys: [queryKey] }),
  })
}

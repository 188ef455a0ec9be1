import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query'
import type {
  BusinessPersonnel,
  CreatePersonnelInviteRequest,
  PersonnelChanges,
} from '@/shared/lib/api/openapi/records/personnel'
import { inviteLinksApi, memberPermissionsApi, personnelApi } from '../operations'
import { removeFromListCache, requireBusinessId, updateQueriesData } from '../query-helpers'
import { assignableStaffQueryKeys, availableSlotsQueryKeys, BUSINESSES_QUERY_KEY } from '../query-keys'
import type { BusinessId } from '../workspace/business-query-gate'
import { applyWrite, readAfterFailure } from '../writes/write-effects'
import { businessWriteKey } from '../writes/write-key'
import {
  memberPermissionsQueryKey,
  type PersonnelPage,
  personnelListQueryKeys,
  personnelQueryKeys,
} from './personnel.query'

/** Who does what decides also who can be booked, and when. */
const STALE_AFTER_CHANGE = [personnelQueryKeys.all, assignableStaffQueryKeys.all, availableSlotsQueryKeys.all]

/** For pages that change the team by another way, as by handing out a service. */
export function invalidateAfterPersonnelChange(cache: QueryClient): void {
  applyWrite(cache, { staleKeys: STALE_AFTER_CHANGE })
}

function changePages(
  cache: QueryClient,
  businessId: BusinessId,
  change: (items: BusinessPersonnel[]) => BusinessPersonnel[],
): void {
  updateQueriesData<PersonnelPage>(
    cache,
    personnelListQueryKeys.ofBusiness(businessId),
    (page) => page && { ...page, items: change(page.items) },
  )
}

interface Target {
  businessId: BusinessId
  personnelId: string
}

const toFields = ({ businessId, personnelId }: Target) => ({
  businessId: requireBusinessId(businessId),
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

export const updatePersonnelMutation = (businessId: BusinessId, personnelId: string) =>
  mutationOptions({
    mutationKey: [...businessWriteKey(businessId, 'updatePersonnel'), personnelId],
    mutationFn: async (changes: PersonnelChanges) =>
      personnelApi.updateBusinessPersonnel(toFields({ businessId, personnelId }), changes),
    onSuccess: (_, changes, __, { client }) => applyMemberChanges(client, { businessId, personnelId }, changes),
    onError: (error, _, __, { client }) => readAfterFailure(client, error, STALE_AFTER_CHANGE),
  })

export const useUpdatePersonnel = (businessId: BusinessId, personnelId: string) =>
  useMutation(updatePersonnelMutation(businessId, personnelId))

/** Who deactivates herself loses the business: nothing of it is asked for again, since all would be refused. */
const deactivateSelfMutation = mutationOptions({
  mutationFn: async (target: Target) => personnelApi.updateBusinessPersonnel(toFields(target), { isActive: false }),
  onSuccess: (_, __, ___, { client }) => {
    for (const queryKey of STALE_AFTER_CHANGE) void client.invalidateQueries({ queryKey, refetchType: 'none' })
    applyWrite(client, { staleKeys: [BUSINESSES_QUERY_KEY] })
  },
  onError: (error, _, __, { client }) => readAfterFailure(client, error, [BUSINESSES_QUERY_KEY]),
})

export const useDeactivateSelf = () => useMutation(deactivateSelfMutation)

/** Replaces the member's whole list. */
const assignPersonnelServicesMutation = mutationOptions({
  mutationFn: async ({ assignedServices, ...target }: Target & Required<Pick<BusinessPersonnel, 'assignedServices'>>) =>
    personnelApi.assignBusinessPersonnelServices(toFields(target), {
      serviceIds: assignedServices.map(({ id }) => id),
    }),
  onSuccess: (_, { assignedServices, ...target }, __, { client }) =>
    applyMemberChanges(client, target, { assignedServices }),
  onError: (error, _, __, { client }) => readAfterFailure(client, error, STALE_AFTER_CHANGE),
})

export const useAssignPersonnelServices = () => useMutation(assignPersonnelServicesMutation)

export const deletePersonnelMutation = mutationOptions({
  mutationFn: async (target: Target) => personnelApi.deleteBusinessPersonnel(toFields(target)),
  onSuccess: (_, { businessId, personnelId }, __, { client }) =>
    applyWrite(client, {
      staleKeys: STALE_AFTER_CHANGE,
      patch: () => changePages(client, businessId, (items) => items.filter(({ id }) => id !== personnelId)),
      removedId: personnelId,
    }),
  onError: (error, _, __, { client }) => readAfterFailure(client, error, STALE_AFTER_CHANGE),
})

export const useDeletePersonnel = () => useMutation(deletePersonnelMutation)

interface NewInvite {
  businessId: BusinessId
  body: CreatePersonnelInviteRequest
}

/** Its form tells of a failure, under the field that it is about. */
const createPersonnelInviteMutation = mutationOptions({
  mutationFn: async ({ businessId, body }: NewInvite) =>
    inviteLinksApi.createPersonnelInvite({ businessId: requireBusinessId(businessId) }, body, { skipErrorToast: true }),
  onSuccess: (_, { businessId }, __, { client }) =>
    applyWrite(client, { staleKeys: [personnelQueryKeys.invites(businessId)] }),
  onError: (error, { businessId }, _, { client }) =>
    readAfterFailure(client, error, [personnelQueryKeys.invites(businessId)]),
})

export const useCreatePersonnelInvite = () => useMutation(createPersonnelInviteMutation)

interface InviteTarget {
  businessId: BusinessId
  inviteId: string
}

const revokePersonnelInviteMutation = mutationOptions({
  mutationFn: async ({ businessId, inviteId }: InviteTarget) =>
    inviteLinksApi.revokePersonnelInvite({ businessId: requireBusinessId(businessId), id: inviteId }),
  onSuccess: (_, { businessId, inviteId }, __, { client }) => {
    const queryKey = personnelQueryKeys.invites(businessId)
    applyWrite(client, { staleKeys: [queryKey], patch: () => removeFromListCache(client, queryKey, inviteId) })
  },
  onError: (error, { businessId }, _, { client }) =>
    readAfterFailure(client, error, [personnelQueryKeys.invites(businessId)]),
})

export const useRevokePersonnelInvite = () => useMutation(revokePersonnelInviteMutation)

interface PermissionsChange {
  businessId: BusinessId
  memberUserId: string
  body: { permissionKeys: string[] }
}

const updateMemberPermissionsMutation = mutationOptions({
  mutationFn: async ({ businessId, memberUserId: userId, body }: PermissionsChange) =>
    memberPermissionsApi.updateBusinessMemberPermissions({ businessId: requireBusinessId(businessId), userId }, body),
  onSuccess: (_, { businessId, memberUserId, body }, __, { client }) => {
    const queryKey = memberPermissionsQueryKey(businessId, memberUserId)
    void client.cancelQueries({ queryKey })
    client.setQueryData(queryKey, body.permissionKeys)
  },
  // A refusal too may mean that the codes on the screen are no longer the member's.
  onError: (_, { businessId, memberUserId }, __, { client }) =>
    applyWrite(client, { staleKeys: [memberPermissionsQueryKey(businessId, memberUserId)] }),
})

export const useUpdateMemberPermissions = () => useMutation(updateMemberPermissionsMutation)

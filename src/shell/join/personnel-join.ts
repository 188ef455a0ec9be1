import { queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { QUIET, quietly } from '@/session/error-toasts'
import { businessApi, personnelJoinApi, publicPersonnelJoinApi } from '@/session/operations'
import { ONLY_ONLINE } from '@/session/query-client'
import { BUSINESSES_QUERY_KEY } from '@/session/query-keys'
import { addToBusinessList, businessesQuery, toWorkspaceSummary } from '@/session/shared-queries'
import { sendOnce } from '@/session/writes/send-once'
import { readAfterFailure } from '@/session/writes/write-effects'
import { isInviteExpiredError } from '@/shared/lib/api/api-error-classifiers'
import { BusinessAccess } from '@/shared/lib/api/openapi/enumerations'
import { pendingJoinTokenStore } from '../auth/pending-join-token'

export const joinQueryKeys = {
  preview: (token: string) => ['join', 'preview', token] as const,
}

const joinPreviewQuery = (token: string) =>
  queryOptions({
    queryKey: joinQueryKeys.preview(token),
    queryFn: async ({ signal }) => {
      // The page tells of every failure itself.
      return (await publicPersonnelJoinApi.getPublicPersonnelJoinPreview({ token }, quietly(signal))).data ?? null
    },
    enabled: token !== '',
    retry: false,
    // Without a connection the page shall say so instead of waiting for one.
    networkMode: 'always',
    // Meanwhile the invitation may have been used or withdrawn.
    staleTime: 0,
  })

/** Who invites, and into which business. */
export function usePersonnelJoinPreview(token: string | undefined) {
  return useQuery(joinPreviewQuery(token ?? ''))
}

export function resolveJoinNavigation(businessId: string | null | undefined) {
  const id = businessId?.trim() || null
  return { path: id ? '/dashboard' : '/workspace', selectBusinessId: id }
}

/** The invitations that were accepted since the app was opened. */
const acceptedTokens = new Set<string>()

/** True when the phone's back leads to the link of an invitation that she has just used up. */
export const hasAcceptedInvitation = (token: string): boolean => acceptedTokens.has(token)

/**
 * Accepts an invitation. What the service accepted stays accepted, whatever becomes of the lists that are read
 * afterwards: the joined business is listed with what the invitation tells of it.
 */
export function useCompletePersonnelJoin() {
  const cache = useQueryClient()
  const readInvitingName = (token: string) => cache.getQueryData(joinPreviewQuery(token).queryKey)?.name ?? ''
  return useMutation({
    ...ONLY_ONLINE,
    mutationFn: async (token: string) => {
      const invitingName = readInvitingName(token)
      const { id } = await sendOnce({
        subject: ['completePersonnelJoin', token],
        send: async (options) => {
          const { data } = await personnelJoinApi.completePersonnelJoin({ token }, { ...options, ...QUIET })
          return { id: data?.businessId }
        },
        lookUp: async (options) => {
          const { data = [] } = await businessApi.listMyBusinesses(options)
          return data.filter(({ name, isOwner }) => !isOwner && (!invitingName || name === invitingName))
        },
        known: cache.getQueryData(businessesQuery.queryKey) ?? [],
        // The service refuses an invitation that she has just used herself as if it had run out.
        alsoAfter: isInviteExpiredError,
      })
      return resolveJoinNavigation(id)
    },
    meta: { connectionToast: false },
    onSuccess: ({ selectBusinessId: id }, token) => {
      acceptedTokens.add(token)
      pendingJoinTokenStore.remove()
      if (!id) return void cache.invalidateQueries({ queryKey: BUSINESSES_QUERY_KEY })
      const membership = { access: BusinessAccess.Member, isOwner: false }
      addToBusinessList(cache, toWorkspaceSummary({ id, name: readInvitingName(token) }, membership))
    },
    onError: (error) => readAfterFailure(cache, error, [BUSINESSES_QUERY_KEY]),
  })
}

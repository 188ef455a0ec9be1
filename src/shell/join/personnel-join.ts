import { queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { personnelJoinApi, publicPersonnelJoinApi } from '@/session/operations'
import { BUSINESSES_QUERY_KEY } from '@/session/query-keys'
import { toWorkspaceSummary } from '@/session/shared-queries'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { BusinessAccess } from '@/shared/lib/api/openapi/enumerations'
import { pendingJoinTokenStore } from '../auth/pending-join-token'

export const joinQueryKeys = {
  all: ['join'] as const,
  preview: (token: string) => ['join', 'preview', token] as const,
}

const joinPreviewQuery = (token: string) =>
  queryOptions({
    queryKey: joinQueryKeys.preview(token),
    queryFn: async ({ signal }) => {
      // The page tells of every failure itself.
      const options = { signal, skipErrorToast: true }
      return (await publicPersonnelJoinApi.getPublicPersonnelJoinPreview({ token }, options)).data ?? null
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

/**
 * Accepts an invitation. What the service accepted stays accepted, whatever becomes of the lists that are read
 * afterwards: the joined business is selected with what the invitation tells of it.
 */
export function useCompletePersonnelJoin() {
  const cache = useQueryClient()
  const { selectBusiness } = useWorkspace()
  return useMutation({
    networkMode: 'always',
    mutationFn: async (token: string) => {
      const { data } = await personnelJoinApi.completePersonnelJoin({ token }, { skipErrorToast: true })
      return { personnel: data ?? null, navigation: resolveJoinNavigation(data?.businessId) }
    },
    meta: { connectionToast: false },
    onSuccess: ({ navigation }, token) => {
      pendingJoinTokenStore.remove()
      const id = navigation.selectBusinessId
      if (!id) return void cache.invalidateQueries({ queryKey: BUSINESSES_QUERY_KEY })
      const name = cache.getQueryData(joinPreviewQuery(token).queryKey)?.name ?? ''
      selectBusiness(toWorkspaceSummary({ id, name }, { access: BusinessAccess.Member, isOwner: false }))
    },
  })
}

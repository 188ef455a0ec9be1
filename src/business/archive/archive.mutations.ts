import {
  hashKey,
  onlineManager,
  type QueryClient,
  type QueryKey,
  useMutation,
  useQueryClient,
} from '@tanstack/react-query'
import { useLayoutEffect, useRef } from 'react'
import { QUIET } from '@/session/error-toasts'
import { businessApi } from '@/session/operations'
import { TRIED_ONCE } from '@/session/query-client'
import { invalidateQueryKeys, removeQueriesWithKeyPart } from '@/session/query-helpers'
import { queryInvalidationSets } from '@/session/query-keys'
import { businessesQuery } from '@/session/shared-queries'
import { chooseBusinessId } from '@/session/workspace/workspace-selection'
import { useWorkspaceStore } from '@/session/workspace.store'
import { sendOnce } from '@/session/writes/send-once'
import { businessWriteKey } from '@/session/writes/write-key'
import { isHttpRequestError } from '@/shared/lib/api/api-errors'
import type { ArchiveBusinessRequest, BusinessArchiveResult } from '@/shared/lib/api/openapi/records/business'
import { isRecord } from '@/shared/record'

function readResult(body: unknown): BusinessArchiveResult {
  const result = isRecord(body) && 'data' in body ? body.data : body
  if (!isRecord(result) || typeof result.deletedAt !== 'string') throw new Error('Archive business failed')
  return { deletedAt: result.deletedAt, cancelledAppointments: Number(result.cancelledAppointments) || 0 }
}

/** Null when the service's answer got lost and the business was found to be gone. */
async function archiveBusiness(businessId: string, request: ArchiveBusinessRequest) {
  if (!onlineManager.isOnline()) throw new Error('Archiving needs a connection')
  const outcome = await sendOnce({
    subject: ['archiveBusiness', businessId],
    send: async (options) =>
      readResult(await businessApi.deleteBusiness({ businessId }, request, { ...options, ...QUIET })),
    lookUp: async (options) => {
      const { data: businesses } = await businessApi.listMyBusinesses(options)
      return businesses?.every(({ id }) => id !== businessId) ? [{ id: businessId }] : []
    },
    known: [],
    alsoAfter: (error) => !isHttpRequestError(error),
  })
  return 'deletedAt' in outcome ? outcome : null
}

function forgetBusiness(cache: QueryClient, businessId: string): void {
  const { queryKey } = businessesQuery
  void cache.cancelQueries({ queryKey })
  const others = cache.setQueryData(queryKey, (list = []) => list.filter(({ id }) => id !== businessId)) ?? []
  const { currentBusinessId, selectBusinessId, clearBusinessSelection } = useWorkspaceStore.getState()
  if (currentBusinessId === businessId) {
    // If one other business is left, it is opened at once: a moment with none open would lead to the chooser.
    const nextId = chooseBusinessId(others, null)
    if (nextId) selectBusinessId(nextId)
    else clearBusinessSelection()
  }
  removeQueriesWithKeyPart(cache, businessId)
  invalidateQueryKeys(cache, [...queryInvalidationSets.workspace.afterArchive(businessId), queryKey])
}

/**
 * Keeps the archived business from being read again, for example when the owner comes back from another app: the answer
 * that it is gone would take the page away. The returned function ends this.
 */
function holdReads(cache: QueryClient, businessId: string): () => void {
  const isHeld = (queryKey: QueryKey) =>
    queryKey.includes(businessId) || hashKey(queryKey) === hashKey(businessesQuery.queryKey)
  return cache.getQueryCache().subscribe((event) => {
    if (event.type !== 'updated' || event.action.type !== 'fetch') return
    const { queryKey } = event.query
    // The event comes just before the read begins, and only a read that has begun can be stopped.
    if (isHeld(queryKey)) queueMicrotask(() => void cache.cancelQueries({ queryKey, exact: true }))
  })
}

/**
 * The request is sent at the press or never: one that waited for the connection would archive the business when the
 * owner no longer expects it.
 *
 * Forgetting the business takes its page away, and the success step with it. So while that step shows, the business
 * is forgotten only by `finish`, or when the page goes.
 */
export function useArchiveBusinessMutation(businessId: string) {
  const cache = useQueryClient()
  const page = useRef({ isShown: false, owesForgetting: false, endHold: () => {} }).current
  const finish = useRef(() => {
    page.endHold()
    if (page.owesForgetting) forgetBusiness(cache, businessId)
    page.owesForgetting = false
  }).current

  useLayoutEffect(() => {
    page.isShown = true
    return () => {
      page.isShown = false
      finish()
    }
  }, [page, finish])

  const mutation = useMutation({
    mutationKey: businessWriteKey(businessId, 'archiveBusiness'),
    ...TRIED_ONCE,
    meta: { connectionToast: false },
    mutationFn: (request: ArchiveBusinessRequest) => archiveBusiness(businessId, request),
    onSuccess: (result) => {
      page.owesForgetting = true
      if (result && page.isShown) page.endHold = holdReads(cache, businessId)
      else finish()
    },
  })
  return { mutation, finish }
}

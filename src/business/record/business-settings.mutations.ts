import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query'
import { bookingUploadsApi, businessApi } from '@/session/operations'
import { invalidateQueryKeys, requireBusinessId } from '@/session/query-helpers'
import { BUSINESSES_QUERY_KEY, businessSettingsQueryKeys, queryInvalidationSets } from '@/session/query-keys'
import { businessesQuery, toWorkspaceSummary } from '@/session/shared-queries'
import type { BusinessId } from '@/session/workspace/business-query-gate'
import { readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import type { BusinessSettingsPatch } from '@/shared/lib/api/openapi/records/business'
import { unwrapEnvelope } from '@/shared/unwrap-envelope'
import { UPLOAD_TIMEOUT_MS } from '@/shell/workspace/workspace.mutations'
import { businessSettingsQuery } from './business-settings.query'

/** What a poor line still carries; a whole gallery goes up in one request. */
const SLOW_LINE_BYTES_PER_MS = 16

async function updateRecord(cache: QueryClient, businessId: string, patch: BusinessSettingsPatch) {
  const answer = await businessApi.updateBusiness({ businessId }, patch)
  const { queryKey } = businessSettingsQuery(businessId)
  // An answer that is on its way may be older than the write.
  if (cache.getQueryData(queryKey)) await cache.cancelQueries({ queryKey })
  const record = cache.setQueryData(queryKey, (old) => unwrapEnvelope(answer) ?? (old && { ...old, ...patch }))
  // Never added to the list: a late answer would bring back a business that was archived meanwhile.
  if (record) {
    cache.setQueryData(businessesQuery.queryKey, (list) =>
      list?.map((entry) => (entry.id === businessId ? toWorkspaceSummary(record, entry) : entry)),
    )
  }
  invalidateQueryKeys(cache, queryInvalidationSets.businessSettings.afterUpdate(businessId))
  return answer
}

/** The writes of one record run one after the other, so that an older answer never wins. */
function recordWrite<Variables>(
  businessId: BusinessId,
  name: string,
  toPatch: (variables: Variables, businessId: string) => BusinessSettingsPatch | Promise<BusinessSettingsPatch>,
) {
  return mutationOptions({
    mutationKey: businessWriteKey(businessId, name),
    scope: { id: `business-settings:${businessId}` },
    mutationFn: async (variables: Variables, { client }) => {
      const id = requireBusinessId(businessId)
      return updateRecord(client, id, await toPatch(variables, id))
    },
    onError: (error, _variables, _result, { client }) =>
      readAfterFailure(client, error, [
        businessSettingsQueryKeys.byBusiness(businessId),
        BUSINESSES_QUERY_KEY,
        ...queryInvalidationSets.businessSettings.afterUpdate(businessId),
      ]),
  })
}

export const updateBusinessMutation = (businessId: BusinessId) =>
  recordWrite(businessId, 'updateBusiness', (patch: BusinessSettingsPatch) => patch)

export type GalleryChange = { add: string[] } | { remove: string }

/** The gallery is sent whole, so it starts from the stored one: another phone may have added to it. */
export const changeGalleryMutation = (businessId: BusinessId) =>
  recordWrite(businessId, 'changeGallery', async (change: GalleryChange, id) => {
    const { data: record } = await businessApi.getBusiness({ businessId: id })
    if (!record) throw new Error('Business record unavailable')
    const stored = record.galleryImages ?? []
    if ('remove' in change) return { galleryImages: stored.filter((url) => url !== change.remove) }
    // A try whose answer got lost may have added them already.
    return { galleryImages: [...stored, ...change.add.filter((url) => !stored.includes(url))] }
  })

function upload<Files extends File | File[], Answer>(
  businessId: BusinessId,
  name: string,
  send: (path: { businessId: string }, files: Files, request: { timeout: number }) => Promise<Answer>,
) {
  return mutationOptions({
    mutationKey: businessWriteKey(businessId, name),
    mutationFn: async (files: Files) => {
      const bytes = [files].flat().reduce((sum, file) => sum + file.size, 0)
      const timeout = UPLOAD_TIMEOUT_MS + Math.round(bytes / SLOW_LINE_BYTES_PER_MS)
      return send({ businessId: requireBusinessId(businessId) }, files, { timeout })
    },
  })
}

/** An upload only stores files: its caller writes the addresses that it answers into the record. */
export function useWorkspaceMutations(businessId: BusinessId) {
  return {
    updateWorkspaceMutation: useMutation(updateBusinessMutation(businessId)),
    changeGalleryMutation: useMutation(changeGalleryMutation(businessId)),
    uploadLogoMutation: useMutation(
      upload(businessId, 'uploadLogo', (path, file: File, request) =>
        bookingUploadsApi.uploadBusinessBookingProfileImage(path, { file }, request),
      ),
    ),
    uploadCoverMutation: useMutation(
      upload(businessId, 'uploadCover', (path, file: File, request) =>
        bookingUploadsApi.uploadBusinessBookingCoverImage(path, { file }, request),
      ),
    ),
    uploadGalleryMutation: useMutation(
      upload(businessId, 'uploadGallery', (path, files: File[], request) =>
        bookingUploadsApi.uploadBusinessBookingGalleryImages(path, { files }, request),
      ),
    ),
  }
}

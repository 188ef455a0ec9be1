import { type MutationKey, type MutationOptions, mutationOptions, type QueryClient } from '@tanstack/react-query'
import { bookingUploadsApi, businessApi } from '@/session/operations'
import { queryRetry } from '@/session/query-client'
import { invalidateQueryKeys } from '@/session/query-helpers'
import { BUSINESSES_QUERY_KEY, businessSettingsQueryKeys, queryInvalidationSets } from '@/session/query-keys'
import { businessesQuery, toWorkspaceSummary } from '@/session/shared-queries'
import { waitUnlessWithdrawn } from '@/session/writes/withdrawal'
import { readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { isHttpRequestError, isRetryableNetworkError, isTimeoutError } from '@/shared/lib/api/api-errors'
import type { UploadedImage } from '@/shared/lib/api/openapi/records/booking'
import type { BusinessSettingsPatch } from '@/shared/lib/api/openapi/records/business'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { uploadRequest } from '@/shared/lib/api/upload-request'
import { businessSettingsQuery } from './business-settings.query'

/** For one picture. */
const SLOWEST_UPLOAD_MS = 600_000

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
export function recordWrite<Variables>(
  businessId: string,
  name: string,
  toPatch: (variables: Variables, businessId: string) => BusinessSettingsPatch | Promise<BusinessSettingsPatch>,
) {
  return mutationOptions({
    mutationKey: businessWriteKey(businessId, name),
    scope: { id: `business-settings:${businessId}` },
    mutationFn: async (variables: Variables, { client }) =>
      updateRecord(client, businessId, await toPatch(variables, businessId)),
    onError: (error, _variables, _result, { client }) =>
      readAfterFailure(client, error, [
        businessSettingsQueryKeys.byBusiness(businessId),
        BUSINESSES_QUERY_KEY,
        ...queryInvalidationSets.businessSettings.afterUpdate(businessId),
      ]),
  })
}

export const updateBusinessMutation = (businessId: string) =>
  recordWrite(businessId, 'updateBusiness', (patch: BusinessSettingsPatch) => patch)

export type GalleryChange = { add: string[] } | { remove: string }

export function applyGalleryChange(stored: string[], change: GalleryChange): string[] {
  if ('remove' in change) return stored.filter((url) => url !== change.remove)
  // A try whose answer got lost may have added them already.
  return [...stored, ...change.add.filter((url) => !stored.includes(url))]
}

/** The gallery is sent whole, so it starts from the stored one: another phone may have added to it. */
export const changeGalleryMutation = (businessId: string) =>
  recordWrite(businessId, 'changeGallery', async (change: GalleryChange, id) => {
    const { data: record } = await businessApi.getBusiness({ businessId: id })
    if (!record) throw new Error('Business record unavailable')
    return { galleryImages: applyGalleryChange(record.galleryImages ?? [], change) }
  })

/** Writes into the record as part of another write, in its turn among the record's own. Taken back, it ends both. */
function runWrite<Answer, Variables>(
  cache: QueryClient,
  options: MutationOptions<Answer, Error, Variables>,
  variables: NoInfer<Variables>,
): Promise<Answer> {
  const writes = cache.getMutationCache()
  const write = writes.build(cache, options)
  return waitUnlessWithdrawn(writes, write, write.execute(variables))
}

/**
 * An upload only stores files, so it does no harm twice, and cropping them took her time. One that ran out of time has
 * taken minutes already. The record's own write, which is no "post", has had its tries by then.
 */
const retryUpload = (failureCount: number, error: Error) =>
  isHttpRequestError(error) &&
  error.config?.method === 'post' &&
  isRetryableNetworkError(error) &&
  !isTimeoutError(error) &&
  queryRetry(failureCount, error)

function requireUploadAddress(image: UploadedImage | undefined): string {
  if (!image?.url) throw new Error('Upload answered without an address')
  return image.url
}

/** What has been uploaded since or still is. Signing out forgets them all: nothing is written in the next user's name. */
const findUploads = (cache: QueryClient, mutationKey: MutationKey): unknown[] =>
  cache
    .getMutationCache()
    .findAll({ mutationKey, exact: true, predicate: ({ state }) => state.status !== 'error' })
    .map(({ state }) => state.variables)

/** Uploads a picture of which the business has one. Of several the one that was chosen last stays. */
function pictureWrite(
  businessId: string,
  field: 'logoImage' | 'coverImage',
  upload: (path: { businessId: string }, file: File) => Promise<{ data?: UploadedImage }>,
) {
  const mutationKey = businessWriteKey(businessId, field)
  return mutationOptions({
    mutationKey,
    mutationFn: async (file: File, { client }) => {
      const { data } = await upload({ businessId }, file)
      if (findUploads(client, mutationKey).at(-1) !== file) return
      await runWrite(client, updateBusinessMutation(businessId), { [field]: requireUploadAddress(data) })
    },
    retry: retryUpload,
    gcTime: SLOWEST_UPLOAD_MS,
  })
}

export const uploadLogoMutation = (businessId: string) =>
  pictureWrite(businessId, 'logoImage', (path, file) =>
    bookingUploadsApi.uploadBusinessBookingProfileImage(path, { file }, uploadRequest([file])),
  )

export const uploadCoverMutation = (businessId: string) =>
  pictureWrite(businessId, 'coverImage', (path, file) =>
    bookingUploadsApi.uploadBusinessBookingCoverImage(path, { file }, uploadRequest([file])),
  )

export function uploadGalleryMutation(businessId: string) {
  const mutationKey = businessWriteKey(businessId, 'galleryImages')
  return mutationOptions({
    mutationKey,
    mutationFn: async (files: File[], { client }) => {
      const path = { businessId }
      const { data } = await bookingUploadsApi.uploadBusinessBookingGalleryImages(path, { files }, uploadRequest(files))
      if (!findUploads(client, mutationKey).includes(files)) return
      const add = files.map((_, index) => requireUploadAddress(data?.[index]))
      await runWrite(client, changeGalleryMutation(businessId), { add })
    },
    retry: retryUpload,
  })
}

import { useMutation, useQueryClient } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { bookingUploadsApi, businessApi } from '@/session/operations'
import { TRIED_ONCE } from '@/session/query-client'
import { businessSettingsQueryKeys } from '@/session/query-keys'
import { addToBusinessList, businessesQuery, toWorkspaceSummary } from '@/session/shared-queries'
import { sendOnce } from '@/session/writes/send-once'
import { readAfterFailure } from '@/session/writes/write-effects'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'

/** A picture on a slow line takes longer than other requests may. */
export const UPLOAD_TIMEOUT_MS = 90_000

export function useCreateWorkspace() {
  const cache = useQueryClient()
  return useMutation({
    mutationFn: (about: { name: string; description: string | null }) =>
      sendOnce({
        subject: ['createWorkspace', about.name],
        send: async (options) => {
          const { data } = await businessApi.createMyBusiness(about, options)
          if (!data?.id) throw new Error('Invalid create workspace response')
          return data
        },
        // Asked ahead of the write as well: the held list may lack a business of the same name from another device.
        lookUp: async (options) => {
          const { data = [] } = await businessApi.listMyBusinesses(options)
          return data.filter(({ name, isOwner }) => isOwner && name === about.name)
        },
      }),
    onSuccess: (business) => addToBusinessList(cache, toWorkspaceSummary(business)),
    onError: (error) => readAfterFailure(cache, error, [businessesQuery.queryKey]),
  })
}

interface LogoUpload {
  businessId: string
  file: File
}

/** Sends the logo of a business that was just created. Nobody is told if that fails: the business is there anyway. */
export function useUploadWorkspaceLogo() {
  const cache = useQueryClient()
  return useMutation({
    ...TRIED_ONCE,
    meta: { connectionToast: false },
    mutationFn: async ({ businessId, file }: LogoUpload) => {
      const upload = { ...QUIET, timeout: UPLOAD_TIMEOUT_MS }
      const { data } = await bookingUploadsApi.uploadBusinessBookingProfileImage({ businessId }, { file }, upload)
      if (!data?.url) return
      const answer = await businessApi.updateBusiness({ businessId }, { logoImage: data.url }, QUIET)
      const business = unwrapEnvelope(answer)
      if (business) cache.setQueryData(businessSettingsQueryKeys.byBusiness(businessId), business)
    },
  })
}

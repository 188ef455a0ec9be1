import { useMutation, useQueryClient } from '@tanstack/react-query'
import { bookingUploadsApi, businessApi } from '@/session/operations'
import { requireBusinessId } from '@/session/query-helpers'
import { businessSettingsQueryKeys } from '@/session/query-keys'
import { addToBusinessList, toWorkspaceSummary } from '@/session/shared-queries'
import { unwrapEnvelope } from '@/shared/unwrap-envelope'

/** A picture on a slow line takes longer than other requests may. */
export const UPLOAD_TIMEOUT_MS = 90_000

export function useCreateWorkspace() {
  const cache = useQueryClient()
  return useMutation({
    mutationFn: async (about: { name: string; description: string | null }) => {
      const { data } = await businessApi.createMyBusiness(about)
      if (!data?.id) throw new Error('Invalid create workspace response')
      return data
    },
    onSuccess: (business) => addToBusinessList(cache, toWorkspaceSummary(business)),
  })
}

interface LogoUpload {
  businessId: string
  file: File
}

/** The business is there already: without its logo it is still created, and nobody is told of the failure. */
export function useUploadWorkspaceLogo() {
  const cache = useQueryClient()
  return useMutation({
    retry: false,
    meta: { connectionToast: false },
    mutationFn: async ({ businessId: id, file }: LogoUpload) => {
      const businessId = requireBusinessId(id)
      const upload = { skipErrorToast: true, timeout: UPLOAD_TIMEOUT_MS }
      const { data } = await bookingUploadsApi.uploadBusinessBookingProfileImage({ businessId }, { file }, upload)
      if (!data?.url) return
      const answer = await businessApi.updateBusiness({ businessId }, { logoImage: data.url }, { skipErrorToast: true })
      const business = unwrapEnvelope(answer)
      if (business) cache.setQueryData(businessSettingsQueryKeys.byBusiness(businessId), business)
    },
  })
}

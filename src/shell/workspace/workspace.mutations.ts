/*
 * Creates a business and then, as a separate step, gives it its logo. The creation goes through
 * sendOnce, which also gets a way to look for a business that already exists. The new business
 * enters the cached list before the upload starts, and the mutation resolves with it whether or
 * not the logo arrives.
 */
import { mutationOptions, type QueryClient } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { bookingUploadsApi, businessApi } from '@/session/operations'
import { businessSettingsQueryKeys } from '@/session/query-keys'
import { addToBusinessList, businessesQuery, toWorkspaceSummary } from '@/session/shared-queries'
import { sendOnce } from '@/session/writes/send-once'
import { readAfterFailure } from '@/session/writes/write-effects'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { uploadRequest } from '@/shared/lib/api/upload-request'

async function uploadLogo(cache: QueryClient, businessId: string, file: File): Promise<void> {
  const upload = { ...QUIET, ...uploadRequest([file]) }
  const { data } = await bookingUploadsApi.uploadBusinessBookingProfileImage({ businessId }, { file }, upload)
  // Without an address there is nothing to attach, and the business keeps no logo.
  if (!data?.url) return
  const answer = await businessApi.updateBusiness({ businessId }, { logoImage: data.url }, QUIET)
  const business = unwrapEnvelope(answer)
  // Puts the updated business into the settings cache; an empty answer leaves that entry alone.
  if (business) cache.setQueryData(businessSettingsQueryKeys.byBusiness(businessId), business)
}

interface NewBusiness {
  name: string
  description: string | null
  logo: File | null
}

export const createWorkspaceMutation = mutationOptions({
  // The logo is split off, so only name and description go into the creation request.
  mutationFn: async ({ logo, ...about }: NewBusiness, { client }) => {
    const business = await sendOnce({
      subject: ['createWorkspace', about.name],
      asks: about,
      send: async (options) => {
        const { data } = await businessApi.createMyBusiness(about, options)
        // The id is needed for the upload and for selecting the business, so an answer without one
        // counts as a failure.
        if (!data?.id) throw new Error('Invalid create workspace response')
        return data
      },
      // Asked ahead of the write as well: the held list may lack a business of the same name from another device.
      lookUp: async (options) => {
        // Only an owned business with exactly this name matches; one where the user is merely a
        // member does not.
        const { data = [] } = await businessApi.listMyBusinesses(options)
        return data.filter(({ name, isOwner }) => isOwner && name === about.name)
      },
      describe: ({ name }) => ({ name: `«${name}»`, path: '/workspace' }),
    })
    addToBusinessList(client, toWorkspaceSummary(business))
    // Nobody is told if that fails: the business is there anyway.
    if (logo) await uploadLogo(client, business.id, logo).catch(() => {})
    return business
  },
  onError: (error, _, __, { client }) => readAfterFailure(client, error, [businessesQuery.queryKey]),
})

import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query'
import { smsCampaignsApi } from '@/session/operations'
import { mutationRetry } from '@/session/query-client'
import { sendOnce } from '@/session/writes/send-once'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { getHttpStatus } from '@/shared/api-errors'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import type { SmsCampaign, SmsCampaignFields, SmsCampaignVersion } from '@/shared/lib/api/openapi/records/sms'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'
import { readCampaignAudience } from './campaign-audience'
import { fetchCampaignListPage, smsCampaignKeys, staleAfterStatusChange, unwrapCampaignAnswer } from './campaigns.query'

type Answer = ApiEnvelope<SmsCampaign>

export function applyCampaignToCache(cache: QueryClient, businessId: string, campaign: SmsCampaign): void {
  const queryKey = smsCampaignKeys.detail(businessId, campaign.id)
  // An answer that is on its way may be older than the write.
  void cache.cancelQueries({ queryKey })
  applyWrite(cache, {
    staleKeys: staleAfterStatusChange(businessId),
    patch: () => cache.setQueryData(queryKey, campaign),
  })
}

const toMoment = (instant: string | null) => (instant ? Date.parse(instant) : null)

/** Whether a stored campaign is what these fields would have made. Which list an audience was copied from isn't told. */
export function isCampaignOf(campaign: SmsCampaign, fields: SmsCampaignFields): boolean {
  const audience = readCampaignAudience(campaign.audience)
  return (
    campaign.title === fields.title &&
    campaign.body === fields.body &&
    toMoment(campaign.scheduledAt) === toMoment(fields.scheduledAt) &&
    (audience.mode === 'preset'
      ? audience.preset === fields.audience?.preset
      : audience.mode === 'copied' && !fields.audience)
  )
}

/** Saving and submitting share their subject: after a lost save, a submit must not make a second campaign either. */
async function createOnce(
  businessId: string,
  fields: SmsCampaignFields,
  operation: 'createSmsCampaign' | 'submitSmsCampaign',
): Promise<Answer> {
  const result = await sendOnce({
    subject: ['createSmsCampaign', businessId, fields],
    send: (options) => smsCampaignsApi[operation]({ businessId }, fields, options),
    lookUp: async (options) =>
      (await fetchCampaignListPage(businessId, 1, options)).items.filter((campaign) => isCampaignOf(campaign, fields)),
  })
  return 'id' in result ? { success: true, data: result } : result
}

function campaignMutation<Variables>(
  businessId: string,
  name: string,
  send: (variables: Variables) => Promise<Answer>,
  { isQuiet = false } = {},
) {
  return mutationOptions({
    mutationKey: businessWriteKey(businessId, `${name}SmsCampaign`),
    meta: { rateLimitText: i18n.t('smsCampaigns:errors.rateLimited') },
    mutationFn: async (variables: Variables) => unwrapCampaignAnswer(await send(variables)),
    // Repeated after a lost answer, a write would meet its own new version and take it for a colleague's.
    retry: (failures, error) => getHttpStatus(error) === 429 && mutationRetry(failures, error),
    onSuccess: ({ campaign, message }, _, __, { client }) => {
      applyCampaignToCache(client, businessId, campaign)
      if (!isQuiet && message?.trim()) toast.success(message.trim())
    },
    onError: (error, _, __, { client }) =>
      readAfterFailure(client, error, [smsCampaignKeys.all(businessId), ...staleAfterStatusChange(businessId)]),
  })
}

export function useCampaignMutations(businessId: string) {
  const api = smsCampaignsApi
  return {
    createMutation: useMutation(
      campaignMutation(businessId, 'create', (fields: SmsCampaignFields) =>
        createOnce(businessId, fields, 'createSmsCampaign'),
      ),
    ),
    updateMutation: useMutation(
      campaignMutation(businessId, 'update', ({ id, ...payload }: SmsCampaignVersion & SmsCampaignFields) =>
        api.updateSmsCampaign({ businessId, id }, payload),
      ),
    ),
    /** A stored campaign by its version, or a new one by its fields. */
    submitMutation: useMutation(
      campaignMutation(
        businessId,
        'submit',
        (subject: SmsCampaignVersion | SmsCampaignFields) =>
          'id' in subject
            ? api.submitSmsCampaign({ businessId }, { id: subject.id, version: subject.version })
            : createOnce(businessId, subject, 'submitSmsCampaign'),
        { isQuiet: true },
      ),
    ),
    cancelMutation: useMutation(
      campaignMutation(businessId, 'cancel', ({ id, version }: SmsCampaignVersion) =>
        api.cancelSmsCampaign({ businessId, id }, { version }),
      ),
    ),
    duplicateMutation: useMutation(
      campaignMutation(businessId, 'duplicate', (id: string) => api.duplicateSmsCampaign({ businessId, id })),
    ),
    reviseMutation: useMutation(
      campaignMutation(businessId, 'revise', ({ id, version }: SmsCampaignVersion) =>
        api.reviseSmsCampaign({ businessId, id }, { version }),
      ),
    ),
  }
}

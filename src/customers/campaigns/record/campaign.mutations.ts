import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query'
import { HELD } from '@/session/error-toasts'
import { smsCampaignsApi } from '@/session/operations'
import { mutationRetry } from '@/session/query-client'
import { sendOnce } from '@/session/writes/send-once'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { SmsCampaign, SmsCampaignFields, SmsCampaignVersion } from '@/shared/lib/api/openapi/records/sms'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'
import { isCampaignEditable } from './campaign-status'
import {
  type CampaignAnswer,
  fetchCampaignListPage,
  smsCampaignKeys,
  staleAfterStatusChange,
  unwrapCampaignAnswer,
} from './campaigns.query'
import { isSameMessage, mayComeOf } from './earlier-try'

export function applyCampaignToCache(cache: QueryClient, businessId: string, campaign: SmsCampaign): void {
  const queryKey = smsCampaignKeys.detail(businessId, campaign.id)
  // An answer that is on its way may be older than the write.
  void cache.cancelQueries({ queryKey })
  applyWrite(cache, {
    staleKeys: staleAfterStatusChange(businessId),
    patch: () => cache.setQueryData(queryKey, campaign),
  })
}

/** `sendOnce` for writes that answer with a campaign. One that is found comes without the service's own words. */
async function answerOnce(write: Parameters<typeof sendOnce<CampaignAnswer, SmsCampaign>>[0]): Promise<CampaignAnswer> {
  const result = await sendOnce(write)
  return 'campaign' in result ? result : { campaign: result, message: i18n.t('smsCampaigns:form.draftSaved') }
}

const listNewest = async (businessId: string, options: RequestOptions) =>
  (await fetchCampaignListPage(businessId, 1, options)).items

export const updateCampaign = async (businessId: string, { id, ...payload }: SmsCampaignVersion & SmsCampaignFields) =>
  unwrapCampaignAnswer(await smsCampaignsApi.updateSmsCampaign({ businessId, id }, payload, HELD))

export type SubmittedCampaign = Pick<SmsCampaign, 'id' | 'version' | 'status'>

/** Whether a request without an answer has arrived shows by where the campaign stands. */
export const submitStoredCampaign = (businessId: string, { id, version, status }: SubmittedCampaign) =>
  answerOnce({
    subject: ['submitSmsCampaign', businessId, id, version],
    known: [],
    send: async (options) =>
      unwrapCampaignAnswer(await smsCampaignsApi.submitSmsCampaign({ businessId }, { id, version }, options)),
    lookUp: async (options) => {
      const { campaign } = unwrapCampaignAnswer(await smsCampaignsApi.getSmsCampaign({ businessId, id }, options))
      return campaign.status === status || isCampaignEditable(campaign.status) ? [] : [campaign]
    },
  })

type Creation = 'createSmsCampaign' | 'submitSmsCampaign'

/**
 * An earlier press has handed the message in, and its writer has changed the text since. The new text is kept as a
 * draft of its own: whether the same customers get it as well is hers to decide.
 */
export async function keepNewerText(
  businessId: string,
  handedIn: SmsCampaign,
  fields: SmsCampaignFields,
): Promise<CampaignAnswer> {
  if (isSameMessage(handedIn, fields)) {
    if (handedIn.title !== fields.title) toast.warning(i18n.t('smsCampaigns:detail.noLongerDraft'))
    return { campaign: handedIn }
  }
  const { campaign } = await createOnce(businessId, {
    fields,
    operation: 'createSmsCampaign',
    besides: handedIn,
  })
  return { campaign, handedIn }
}

interface Press {
  fields: SmsCampaignFields
  operation: Creation
  /** The message beside which the new one is kept. */
  besides?: SmsCampaign
}

/** A copy says what it was copied from until it is given its own text. */
const isUnfinishedCopy = ({ body }: SmsCampaign, besides?: SmsCampaign): boolean => body === besides?.body

/** Goes on from what an earlier press has left behind. A draft with another text stays as it is: it may be a colleague's. */
async function adoptCampaign(businessId: string, found: SmsCampaign, { fields, operation, besides }: Press) {
  if (!isCampaignEditable(found.status)) return keepNewerText(businessId, found, fields)
  const { id, version } = found
  if (isUnfinishedCopy(found, besides)) return updateCampaign(businessId, { id, version, ...fields })
  const isMeant = found.title === fields.title && isSameMessage(found, fields)
  if (!isMeant) return createOnce(businessId, { fields, operation, besides: found })
  return operation === 'submitSmsCampaign' ? submitStoredCampaign(businessId, found) : found
}

/** The customers of a list that was copied into a message can only be taken over by copying that message. */
async function createCopy(
  businessId: string,
  { id }: SmsCampaign,
  fields: SmsCampaignFields,
  options: RequestOptions,
): Promise<CampaignAnswer> {
  const { campaign } = unwrapCampaignAnswer(await smsCampaignsApi.duplicateSmsCampaign({ businessId, id }, options))
  return updateCampaign(businessId, { id: campaign.id, version: campaign.version, ...fields })
}

/**
 * After a lost answer customers must not get a message twice, even if the text was corrected since. A draft that the first
 * press has left stays beside the corrected one.
 */
function createOnce(businessId: string, press: Press): Promise<CampaignAnswer> {
  const { fields, operation, besides } = press
  return answerOnce({
    subject: ['createSmsCampaign', businessId, besides?.id],
    asks: [operation, fields],
    send: async (options) =>
      besides && !fields.audience && !fields.savedSegmentId
        ? createCopy(businessId, besides, fields, options)
        : unwrapCampaignAnswer(await smsCampaignsApi[operation]({ businessId }, fields, options)),
    lookUp: async (options) => {
      const newest = await listNewest(businessId, options)
      const drafts = newest.filter(({ status }) => isCampaignEditable(status))
      // What was handed in comes first: it must not be sent twice, even where a draft was kept beside it.
      return [...newest.filter((campaign) => !drafts.includes(campaign)), ...drafts]
    },
    isResult: (found) => isUnfinishedCopy(found, besides) || mayComeOf(found, fields),
    adopt: (found) => adoptCampaign(businessId, found, press),
  })
}

const copyOnce = (businessId: string, { id, body }: Pick<SmsCampaign, 'id' | 'body'>) =>
  answerOnce({
    subject: ['duplicateSmsCampaign', businessId, id],
    send: async (options) =>
      unwrapCampaignAnswer(await smsCampaignsApi.duplicateSmsCampaign({ businessId, id }, options)),
    lookUp: async (options) =>
      (await listNewest(businessId, options)).filter(
        (campaign) => campaign.status === 'DRAFT' && campaign.body === body,
      ),
  })

/** `isQuiet`: where the campaign stands by then says enough. */
export function campaignMutation<Variables>(
  businessId: string,
  name: string,
  send: (variables: Variables, cache: QueryClient) => Promise<CampaignAnswer>,
  { isQuiet = () => false }: { isQuiet?: (variables: Variables) => boolean } = {},
) {
  return mutationOptions({
    mutationKey: businessWriteKey(businessId, name),
    meta: { rateLimitText: i18n.t('smsCampaigns:errors.rateLimited') },
    mutationFn: (variables: Variables, { client }) => send(variables, client),
    // Repeated after a lost answer, a write would meet its own new version and take it for a colleague's.
    retry: (failures, error) => getHttpStatus(error) === 429 && mutationRetry(failures, error),
    onSuccess: ({ campaign, message, handedIn }, variables, _, { client }) => {
      if (handedIn) applyCampaignToCache(client, businessId, handedIn)
      applyCampaignToCache(client, businessId, campaign)
      if (message?.trim() && !isQuiet(variables)) toast.success(message.trim())
    },
    onError: (error, _, __, { client }) =>
      readAfterFailure(client, error, [smsCampaignKeys.all(businessId), ...staleAfterStatusChange(businessId)]),
  })
}

/**
 * These write to a stored campaign. Each has its id in the key, so that its page also finds a press from before it was
 * left.
 */
export const continueMutation = (businessId: string, campaign: SubmittedCampaign) =>
  campaignMutation<void>(
    businessId,
    `submitSmsCampaign:${campaign.id}`,
    () => submitStoredCampaign(businessId, campaign),
    { isQuiet: () => true },
  )

export const cancelMutation = (businessId: string, { id, version }: SmsCampaignVersion) =>
  campaignMutation<void>(businessId, `cancelSmsCampaign:${id}`, async () =>
    unwrapCampaignAnswer(await smsCampaignsApi.cancelSmsCampaign({ businessId, id }, { version })),
  )

export const duplicateMutation = (businessId: string, campaign: SmsCampaign) =>
  campaignMutation<void>(businessId, `duplicateSmsCampaign:${campaign.id}`, () => copyOnce(businessId, campaign))

/** Of a new one. */
export function useCampaignMutations(businessId: string) {
  return {
    createMutation: useMutation(
      campaignMutation(businessId, 'createSmsCampaign', (fields: SmsCampaignFields) =>
        createOnce(businessId, { fields, operation: 'createSmsCampaign' }),
      ),
    ),
    submitMutation: useMutation(
      campaignMutation(
        businessId,
        'submitSmsCampaign',
        (fields: SmsCampaignFields) => createOnce(businessId, { fields, operation: 'submitSmsCampaign' }),
        { isQuiet: () => true },
      ),
    ),
  }
}

/*
 * Turns a failed campaign request into a decision about what the screen should do, and shows the
 * toast that goes with it. `mapCampaignError` reads the HTTP status first and the service's error
 * code second, and answers with one `CampaignErrorAction`. The screen acts on its `kind`, and
 * `showCampaignErrorToast` takes the same action together with the original error to choose the
 * words.
 */
import { tellFailure, tellUntoldFailure } from '@/session/error-toasts'
import { getApiErrorCode, getApiErrorStatus } from '@/shared/lib/api/api-error-classifiers'
import { getApiErrorMessage } from '@/shared/lib/api/api-errors'
import { i18n, type TextKey } from '@/texts'

type CampaignField = 'audience' | 'schedule' | 'body'

/** What a screen does about a request that failed. */
export type CampaignErrorAction =
  | {
      /**
       * These kinds carry no data. The two below bring a field with its message, or the text for a
       * toast.
       */
      kind:
        | 'leaveList'
        | 'refetchHideAction'
        | 'refetchReplaceForm'
        | 'resetAudience'
        | 'readOnly'
        | 'schedulePassed'
        | 'buyCredits'
        | 'suspend'
        | 'none'
    }
  | { kind: 'field'; field: CampaignField; messageKey: TextKey<'smsCampaigns'> }
  | { kind: 'keepDraft'; toastKey: 'errors.rateLimited' | 'errors.selectionFailed' }

const onField = (field: CampaignField, messageKey: TextKey<'smsCampaigns'>): CampaignErrorAction => ({
  kind: 'field',
  field,
  messageKey,
})

/**
 * Several codes may share one action. A code that is not listed ends as 'none', so a new one from
 * the service gets no special handling until it is added here.
 */
const SMS_CAMPAIGN_ERROR_CODES: Record<string, CampaignErrorAction> = {
  SMS_CAMPAIGN_NOT_FOUND: { kind: 'leaveList' },
  SMS_CAMPAIGN_INVALID_TRANSITION: { kind: 'refetchHideAction' },
  SMS_CAMPAIGN_VERSION_CONFLICT: { kind: 'refetchReplaceForm' },
  SMS_CAMPAIGN_EMPTY_RECIPIENTS: onField('audience', 'confirm.emptyRecipients'),
  SMS_CAMPAIGN_MAX_RECIPIENTS: onField('audience', 'validation.maxRecipients'),
  SMS_CAMPAIGN_SEGMENT_REQUIRED: onField('audience', 'validation.audienceRequired'),
  SMS_CAMPAIGN_FILTER_INVALID: { kind: 'resetAudience' },
  CUSTOMER_SELECTION_INVALID: { kind: 'resetAudience' },
  SMS_CAMPAIGN_NOT_EDITABLE: { kind: 'readOnly' },
  SMS_CAMPAIGN_SCHEDULE_IN_PAST: onField('schedule', 'validation.schedulePast'),
  SMS_CAMPAIGN_SCHEDULE_TOO_FAR: onField('schedule', 'validation.scheduleTooFar'),
  SMS_CAMPAIGN_SCHEDULE_QUIET_HOURS: onField('schedule', 'validation.scheduleInvalid'),
  SMS_CAMPAIGN_SCHEDULE_PASSED: { kind: 'schedulePassed' },
  SMS_INSUFFICIENT_CREDITS: { kind: 'buyCredits' },
  SMS_MESSAGE_TOO_LONG: onField('body', 'validation.bodyTooLong'),
  SMS_MESSAGE_EMPTY: onField('body', 'validation.bodyEmpty'),
  SMS_CAMPAIGN_UNKNOWN_TOKEN: onField('body', 'validation.unknownToken'),
  SMS_SENDING_SUSPENDED: { kind: 'suspend' },
  CUSTOMER_SELECTION_FAILED: { kind: 'keepDraft', toastKey: 'errors.selectionFailed' },
}

/**
 * The order matters: 429 and 409 win over any code. SMS_CAMPAIGN_NOT_EDITABLE with a 409 gives
 * 'refetchReplaceForm', and only with another status, such as 422, does the table make it
 * 'readOnly'.
 */
export function mapCampaignError(error: unknown): CampaignErrorAction {
  const status = getApiErrorStatus(error)
  if (status === 429) return { kind: 'keepDraft', toastKey: 'errors.rateLimited' }
  if (status === 409) return { kind: 'refetchReplaceForm' }
  return SMS_CAMPAIGN_ERROR_CODES[getApiErrorCode(error) ?? ''] ?? { kind: 'none' }
}

/**
 * Compares the message key because three codes point at the audience field, and only one of them
 * means that nobody would receive the message.
 */
export const isEmptyRecipients = (action: CampaignErrorAction): boolean =>
  action.kind === 'field' && action.messageKey === 'confirm.emptyRecipients'

/** Every failed write has one toast, whatever else its screen does about it. */
export function showCampaignErrorToast(action: CampaignErrorAction, error: unknown): void {
  // The check for `Error` narrows the unknown value for `tellFailure`. Anything else thrown takes
  // the general path below, even when the draft is to be kept.
  if (action.kind === 'keepDraft' && error instanceof Error) {
    const text = i18n.t(`smsCampaigns:${action.toastKey}`)
    // For a failed selection the error's own message is consulted, with the translated text handed
    // along. A rate limit always uses the translated text.
    tellFailure(error, action.toastKey === 'errors.selectionFailed' ? getApiErrorMessage(error, text) : text)
  } else tellUntoldFailure(error)
}

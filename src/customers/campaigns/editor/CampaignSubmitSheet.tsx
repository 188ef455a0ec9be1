/*
 * Lists the chosen audience, the number of recipients and the send time in a confirm sheet. It
 * holds no state: the editor decides whether the sheet is open, carries the pending write and says
 * what confirming does. If credit is short, the same button leads to buying credits instead of
 * handing the message in.
 */
import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/shared/digits'
import type { SelectOption } from '@/ui/fields/select/select-options'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { CampaignFacts } from '../record/CampaignFacts'
import { formatCampaignDateTime } from '../record/campaign-schedule'
import { readSendTime } from './campaign-form'
import type { CampaignEditorState } from './use-campaign-editor'

interface CampaignSubmitSheetProps {
  editor: CampaignEditorState
  audiences: readonly SelectOption[]
  needsRevision: boolean
}

/** A last look at who gets the message and when, before support sees it. */
export function CampaignSubmitSheet({ editor, audiences, needsRevision }: CampaignSubmitSheetProps) {
  const { t } = useTranslation('smsCampaigns')
  // This doesn't subscribe to the fields; the facts are those of the latest render, and opening
  // the sheet changes the editor's state and so draws them anew.
  const values = editor.form.getValues()
  const sendTime = readSendTime(values)
  // Null leaves the recipients row out altogether, while a count of 0 is still shown.
  const { count } = editor.audienceStatus
  // `needsRevision` changes only this wording, and a credit shortage overrides it.
  const checkLabel = t(needsRevision ? 'audienceCheck.recheck' : 'audienceCheck.check')
  return (
    <ConfirmSheet
      open={editor.isReviewing}
      onOpenChange={editor.setIsReviewing}
      variant="default"
      title={t('audienceCheck.reviewRequest')}
      description={editor.isCreditShort ? undefined : t('audienceCheck.confirmHint')}
      confirmLabel={editor.isCreditShort ? t('form.buyCredits') : checkLabel}
      write={editor.write}
      onConfirm={editor.confirmReview}
    >
      <CampaignFacts
        facts={[
          {
            label: t('form.audience'),
            value: audiences.find(({ value }) => value === values.audience)?.label ?? t('form.savedList'),
          },
          ...(count === null
            ? []
            : [{ label: t('counts.recipients'), value: t('counts.people', { count: formatNumber(count) }) }]),
          {
            label: t('form.schedule'),
            value: sendTime ? formatCampaignDateTime(sendTime) : t('confirm.afterApproval'),
          },
        ]}
      />
    </ConfirmSheet>
  )
}

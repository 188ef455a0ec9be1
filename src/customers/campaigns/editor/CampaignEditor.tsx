/*
 * Lays out the form of a campaign, new or existing, with its notices above and the save and review
 * buttons at the foot. State and writes come from useCampaignEditor; this component decides what
 * is shown, what is locked and which audiences are listed. Asking for review goes through the
 * editor state, which the submit sheet shares. The guard against losing text is a component of its
 * own, so that typing doesn't draw the whole form again.
 */
import { Ban } from 'lucide-react'
import { useWatch } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { isUnreadable } from '@/session/query-helpers'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { Button } from '@/ui/Button'
import { FormSection } from '@/ui/fields/FormSection'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { LeaveSheet } from '@/ui/sheets/LeaveSheet'
import { CampaignWarning, NoCustomersBanner } from '../record/CampaignNotices'
import { campaignStatusLabel, isCampaignNeedsRevision } from '../record/campaign-status'
import { useSavedSegmentsQuery } from '../record/campaigns.query'
import { CampaignAudiencePicker, listAudienceOptions } from './CampaignAudiencePicker'
import { BodyBlock, ScheduleBlock, TitleBlock } from './CampaignFormBlocks'
import { CampaignSubmitSheet } from './CampaignSubmitSheet'
import { type CampaignEditorProps, type CampaignEditorState, useCampaignEditor } from './use-campaign-editor'

/** Where a group message is written, saved and handed to support. */
export function CampaignEditor(props: CampaignEditorProps) {
  const { t } = useTranslation('smsCampaigns')
  const { businessId, campaign, onCancel } = props
  const editor = useCampaignEditor(props)
  const { form, presence, write, isSuspended, isHandingIn } = editor
  // Locks the audience and the text, even while a draft is merely being saved. The title and the
  // schedule stay open during such a save, so something can be typed after the write has started;
  // hasTypedSince exists for that. While handing in, all four are locked.
  const isFixed = isSuspended || isHandingIn || write.isRunning
  // The permission to read customers goes into the query and is checked again below, so segments
  // from an earlier read aren't listed once it is gone.
  const segments = useSavedSegmentsQuery(businessId, presence.canReadCustomers)
  // Replaces the form only when there is nothing to lose: a new message with nothing typed. An
  // existing campaign or a begun text keeps the form, with the banner above it. The return comes
  // after the hooks, whose order must not change between renders.
  if (presence.noCustomers && !campaign && !editor.isDirty) return <NoCustomersBanner />

  // True for a message that was sent back. It brings up the reason, the row for cancelling and
  // another label on the save button. A new message has no campaign and so needs no revision.
  const needsRevision = campaign !== undefined && isCampaignNeedsRevision(campaign.status)
  // While segments are loading, have failed or may not be read, the empty list still leaves the
  // presets to choose from.
  const audiences = listAudienceOptions((presence.canReadCustomers && segments.data) || [])
  // Counts as a failure only for a member who may read customers; for others the missing segments
  // are no error and need no retry.
  const segmentsFailed = presence.canReadCustomers && isUnreadable(segments)
  // One retry button serves two reads and repeats just those that failed, so a list that has
  // arrived isn't fetched again for the sake of the other.
  const retryAudiences = () => {
    if (presence.customersCheckFailed) void presence.refetchCustomers()
    if (segmentsFailed) void segments.refetch()
  }
  return (
    <section
      ref={editor.frame}
      aria-label={campaign?.title ?? t('create.title')}
      className="flex flex-1 flex-col gap-3"
    >
      {presence.noCustomers && <NoCustomersBanner />}
      {needsRevision && <RevisionNotice campaign={campaign} />}
      {isSuspended && (
        <div data-problem>
          <CampaignWarning>{t('form.suspended')}</CampaignWarning>
        </div>
      )}
      {editor.isCreditShort && <CampaignWarning>{t('form.creditsShort')}</CampaignWarning>}
      <Section flush>
        <FormSection
          required
          title={t('form.audience')}
          // In the title's line, so that the form doesn't jump under the thumb when the answer comes.
          action={
            presence.checkingCustomers && (
              <span role="status" className="text-caption text-ink-3">
                {t('audienceCheck.checking')}
              </span>
            )
          }
        >
          <CampaignAudiencePicker
            form={form}
            options={audiences}
            status={editor.audienceStatus}
            disabled={isFixed}
            onChosen={editor.onAudienceChosen}
          />
          {(presence.customersCheckFailed || segmentsFailed) && (
            <ConnectionErrorState size="compact" onRetry={retryAudiences} />
          )}
        </FormSection>
        <TitleBlock form={form} disabled={isHandingIn} />
        <BodyBlock form={form} disabled={isFixed} />
        <ScheduleBlock form={form} disabled={isSuspended || isHandingIn} />
      </Section>
      {needsRevision && onCancel && (
        <Section flush>
          <ActionListItem
            grouped
            size="sm"
            title={t('cancel.send')}
            titleClassName="text-danger"
            leadingIcon={<Ban aria-hidden />}
            leadingIconColor="destructive"
            onClick={onCancel}
          />
        </Section>
      )}
      <StickyActionBar>
        <Button
          type="button"
          variant="outline"
          className="flex-1 px-3"
          disabled={write.isPending || isSuspended}
          onClick={editor.save}
        >
          {t(needsRevision ? 'form.saveChanges' : 'form.saveDraft')}
        </Button>
        <Button
          type="button"
          className="flex-1 px-3"
          loading={write.isRunning}
          disabled={isSuspended || editor.isBlocked}
          onClick={editor.askForReview}
        >
          {t(editor.isCreditShort ? 'form.buyCredits' : 'audienceCheck.reviewRequest')}
        </Button>
      </StickyActionBar>
      <CampaignSubmitSheet editor={editor} audiences={audiences} needsRevision={needsRevision} />
      <UnsavedText editor={editor} />
    </section>
  )
}

/** Draws itself at every keystroke, so that the editor needn't. */
function UnsavedText({ editor: { form, isDirty, write, hasTypedSince } }: { editor: CampaignEditorState }) {
  const { t } = useTranslation('smsCampaigns')
  // The value isn't used; the call subscribes this component to all fields. hasTypedSince() is
  // then asked again after each change. Example: the title is changed while a save runs, isRunning
  // is passed on as false, and the sheet treats the new text as unsaved.
  useWatch({ control: form.control })
  return (
    <LeaveSheet
      when={isDirty}
      // What is on its way is as good as saved, but not what was typed since.
      write={{ ...write, isRunning: write.isRunning && !hasTypedSince() }}
      title={t('form.leaveTitle')}
      leaveLabel={t('form.leaveConfirm')}
    />
  )
}

function RevisionNotice({ campaign }: { campaign: SmsCampaign }) {
  // A missing or blank review reason is replaced by a text that says so, which keeps the sentence
  // from ending after its first half.
  const { t } = useTranslation('smsCampaigns')
  return (
    <CampaignWarning title={campaignStatusLabel(campaign.status)}>
      {t('detail.rejectedNext')} {campaign.lastReviewReason?.trim() || t('detail.reasonMissing')}
    </CampaignWarning>
  )
}

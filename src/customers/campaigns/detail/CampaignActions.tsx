/*
 * Offers the actions that a campaign allows and asks for confirmation before it is cancelled.
 * listCampaignActions decides which buttons appear and in what order, and the bar only maps those
 * names to labels and handlers. Both components work on the same page state: a cancel button in
 * the bar sets isCancelling, which opens the dialog, and the dialog's confirmation calls
 * page.cancel.
 */
import { useTranslation } from 'react-i18next'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { Button } from '@/ui/Button'
import { ActionsUnlessWaiting } from '@/ui/press/ActionsUnlessWaiting'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { canCancelCampaign, listCampaignActions } from './campaign-view'
import type { CampaignPageState } from './use-campaign-page'

interface CampaignActionProps {
  campaign: SmsCampaign
  page: CampaignPageState
  mayWrite: boolean
}

/** `isOutdated`: the campaign is shown as it was last time, and what it needs now is still being asked. */
export function CampaignActionBar({
  campaign,
  page,
  mayWrite,
  isOutdated,
}: CampaignActionProps & { isOutdated: boolean }) {
  const { t } = useTranslation('smsCampaigns')
  const { audienceIssue, isTooLate, write } = page
  const actions = listCampaignActions(campaign, { mayWrite, hasAudienceIssue: audienceIssue !== null, isTooLate })
  // Without actions a plain spacer takes the bar's place.
  if (actions.length === 0) return <div className="h-4" />
  // Shared by both cancel buttons, which differ only in their label. The click merely opens the
  // dialog; loading follows the cancellation that is started from there.
  const cancelling = {
    onClick: () => page.setIsCancelling(true),
    loading: page.cancellation.isPending,
    variant: 'destructive',
    tinted: true,
  } as const
  // The keys have to match the names that listCampaignActions returns, as each name is looked up
  // here.
  const buttons = {
    buyCredits: { label: t('form.buyCredits'), onClick: page.buyCredits },
    submit: { label: t('audienceCheck.continueRequest'), onClick: page.submit, loading: page.isSubmitting },
    cancelReview: { label: t('cancel.review'), ...cancelling },
    cancelSend: { label: t('cancel.send'), ...cancelling },
    duplicate: {
      label: t(audienceIssue ? 'audienceCheck.newCopy' : 'detail.duplicate'),
      onClick: page.duplicate,
      loading: page.isCopying,
    },
  }
  return (
    <StickyActionBar>
      <ActionsUnlessWaiting write={write}>
        {actions.map((action) => {
          // The label becomes the button's content and the rest is spread as props after disabled,
          // so a disabled set in an entry would override the common one.
          const { label, ...button } = buttons[action]
          return (
            <Button
              key={action}
              type="button"
              className="flex-1 px-3"
              disabled={isOutdated || write.isPending}
              {...button}
            >
              {label}
            </Button>
          )
        })}
      </ActionsUnlessWaiting>
    </StickyActionBar>
  )
}

export function CampaignCancelDialog({ campaign, page, mayWrite }: CampaignActionProps) {
  const { t } = useTranslation('smsCampaigns')
  // Either amount above zero is enough for the note about returning credits: reserved 0 and held 5
  // shows it, while 0 and 0 leaves the description out.
  const { reserved, held } = campaign.credits
  return (
    <ConfirmSheet
      // A cancellation whose answer got lost shows in the next read.
      open={page.isCancelling && canCancelCampaign(campaign, mayWrite)}
      onOpenChange={page.setIsCancelling}
      title={t('cancel.title', { title: campaign.title })}
      description={(reserved > 0 || held > 0) && t('cancel.creditsReturn')}
      confirmLabel={t('cancel.confirm')}
      write={page.cancellation}
      onConfirm={page.cancel}
    />
  )
}

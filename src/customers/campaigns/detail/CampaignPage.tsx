/*
 * Reads one campaign by the id in the address and decides whether it opens in the editor or as a
 * view to watch. The outer component owns the query, the page title and the way back to the list;
 * once data is there, the inner one adds the page state from useCampaignPage. What the service
 * refuses is stored there as a lock or a suspension, and either one turns the editor into the
 * detail view. The editor reports back through callbacks, while the action bar and the cancel
 * dialog work on the same page state.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Navigate, useLocation, useParams } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { Loaded } from '@/shell/page/Loaded'
import { usePageTitleOverride } from '@/shell/page/page-title.store'
import { Container } from '@/ui/Container'
import { CardSkeleton } from '@/ui/Placeholders'
import { CUSTOMER_PATHS } from '../../customer-paths'
import { CampaignEditor } from '../editor/CampaignEditor'
import { CampaignWarning } from '../record/CampaignNotices'
import { mapCampaignError } from '../record/campaign-errors'
import { campaignStatusLabel, isCampaignEditable } from '../record/campaign-status'
import { useCampaignDetailQuery } from '../record/campaigns.query'
import { useCampaignPermissions } from '../record/use-campaign-permissions'
import { CampaignActionBar, CampaignCancelDialog } from './CampaignActions'
import { CampaignDetailView } from './CampaignDetailView'
import { CampaignRefreshButton } from './CampaignRefreshButton'
import { canCancelCampaign } from './campaign-view'
import { EarlierMessageNotice } from './EarlierMessageNotice'
import { useCampaignPage } from './use-campaign-page'

/** The bell's notification may lead to the very campaign that is open. */
function useReadAtEveryVisit(refetch: UseQueryResult['refetch']) {
  const { key } = useLocation()
  // The router gives a new key to each navigation, even one to the same address. The page isn't
  // mounted again then, so without this effect the old data would stay on screen.
  useEffect(() => {
    // A read that is already under way is kept, not cancelled and started anew, so the query's own
    // first fetch isn't doubled.
    if (key) void refetch({ cancelRefetch: false })
  }, [key, refetch])
}

/** One group message through its life: in the editor while it can be changed, afterwards to be watched. */
export function CampaignPage() {
  const { campaignId = '' } = useParams()
  const query = useCampaignDetailQuery(useBusinessId(), campaignId)
  useReadAtEveryVisit(query.refetch)
  usePageTitleOverride(query.data?.title || null)
  // Comes after the hooks, which have to run in the same order at each render, and before Loaded,
  // so that this error wins even over data from an earlier read. With replace, Back doesn't lead
  // to this address again.
  if (mapCampaignError(query.error).kind === 'leaveList') return <Navigate to={CUSTOMER_PATHS.campaigns} replace />
  return (
    <Container className="gap-3 pb-0">
      <Loaded query={query} size="page" placeholder={<CardSkeleton block="h-64" />}>
        {(campaign) => <LoadedCampaign key={campaign.id} campaign={campaign} query={query} />}
      </Loaded>
    </Container>
  )
}

/**
 * The caller keys this by campaign id, so a lock, a suspension or the unsaved-text flag doesn't
 * carry over to another campaign.
 */
function LoadedCampaign({ campaign, query }: { campaign: SmsCampaign; query: UseQueryResult<SmsCampaign> }) {
  const { t } = useTranslation('smsCampaigns')
  const businessId = useBusinessId()
  const page = useCampaignPage(businessId, campaign, query.refetch)
  // Permission comes from the member's role data, suspension from a refusal met on this page;
  // either is enough to take writing away.
  const mayWrite = useCampaignPermissions().canSend && !page.isSuspended
  const isEditable = isCampaignEditable(campaign.status)
  // A colleague may hand in the very message that is being written: its text stays until its writer knows why it can't.
  const [hasUnsavedText, setHasUnsavedText] = useState(false)
  // Example: a colleague submits while text is unsaved. isEditable turns false, hasUnsavedText is
  // still true, and the editor stays with a warning above it. Once the editor reports nothing
  // unsaved, the detail view takes over. A lock or a suspension closes the editor even with
  // unsaved text.
  const showsEditor = mayWrite && !page.lock && (isEditable || hasUnsavedText)
  // The editor is left from its foot, and the news stands at the top.
  useEffect(() => {
    if (!showsEditor) window.scrollTo(0, 0)
  }, [showsEditor])

  // The cancel dialog is drawn outside both branches because the editor's onCancel opens it too,
  // through setIsCancelling.
  const shared = { campaign, page, mayWrite }
  return (
    <>
      {page.isTooLate && <CampaignWarning>{t('detail.schedulePassed')}</CampaignWarning>}
      {showsEditor && !isEditable && (
        <CampaignWarning title={campaignStatusLabel(campaign.status)}>{t('detail.noLongerDraft')}</CampaignWarning>
      )}
      {showsEditor && campaign.status === 'DRAFT' && <EarlierMessageNotice />}
      {showsEditor ? (
        <CampaignEditor
          businessId={businessId}
          campaign={campaign}
          onEdited={setHasUnsavedText}
          onConflict={page.reload}
          onLeaveList={page.leaveForList}
          onLocked={page.lockPage}
          onCancel={canCancelCampaign(campaign, mayWrite) ? () => page.setIsCancelling(true) : undefined}
        />
      ) : (
        <>
          <CampaignDetailView
            campaign={campaign}
            audienceIssue={page.audienceIssue}
            isTooLate={page.isTooLate}
            isSuspended={page.isSuspended}
            refreshButton={
              <CampaignRefreshButton isFetching={query.fetchStatus !== 'idle'} onRefresh={query.refetch} />
            }
          />
          <CampaignActionBar {...shared} isOutdated={query.isFetching && !query.isFetchedAfterMount} />
        </>
      )}
      <CampaignCancelDialog {...shared} />
    </>
  )
}

/*
 * Shows a warning about an earlier campaign whose id was handed over in the router's location
 * state, with a link to it. The outer component checks the id and the inner one reads that
 * campaign, so the query hook runs only when there is an id.
 */
import { useTranslation } from 'react-i18next'
import { Link, useLocation } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { isRecord } from '@/shared/record'
import { Button } from '@/ui/Button'
import { buildCampaignPath } from '../../customer-paths'
import { CampaignWarning } from '../record/CampaignNotices'
import { campaignStatusLabel } from '../record/campaign-status'
import { useCampaignDetailQuery } from '../record/campaigns.query'
import { canCancelCampaign } from './campaign-view'

/** Above a draft that holds the newer text of a message which could not be changed any more. */
export function EarlierMessageNotice() {
  const state: unknown = useLocation().state
  // Location state can be null or have any shape, so it is checked before use; anything but a
  // string id shows nothing.
  const earlierId = isRecord(state) && state.earlierId
  return typeof earlierId === 'string' ? <Notice earlierId={earlierId} /> : null
}

function Notice({ earlierId }: { earlierId: string }) {
  const { t } = useTranslation('smsCampaigns')
  const { data: earlier } = useCampaignDetailQuery(useBusinessId(), earlierId)
  // A cancelled message needs no warning. While the earlier one is still loading or can't be read,
  // `earlier` is undefined and the notice stands without status and advice.
  if (earlier?.status === 'CANCELLED') return null
  // The advice below passes true for mayWrite, which fits because CampaignPage shows this notice
  // only beside the editor, and that already requires it.
  const title = t('detail.earlierTitle')
  return (
    <CampaignWarning title={earlier ? `${title}: ${campaignStatusLabel(earlier.status)}` : title}>
      <p>
        {t('detail.earlierKept')} {earlier && canCancelCampaign(earlier, true) && t('detail.earlierReplace')}
      </p>
      <Button asChild variant="outline" size="sm" className="mt-2">
        <Link to={buildCampaignPath(earlierId)}>{t('detail.earlierOpen')}</Link>
      </Button>
    </CampaignWarning>
  )
}

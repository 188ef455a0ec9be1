/*
 * Shows the loaded campaigns as rows that open their own page, with a phase filter above them and
 * a way to start a new one. The list query supplies the rows, and the chosen phase is local state
 * that narrows them here, without asking the service again. Permission to send decides whether a
 * create action is offered at all, while the customer check decides whether it can be pressed.
 * Both create buttons share one set of props, so a change to that rule reaches the header and the
 * empty panel together.
 */
import '@/texts/smsCampaigns'
import { ChevronLeft, Megaphone, Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { isUnreadable } from '@/session/query-helpers'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { formatNumber } from '@/shared/digits'
import type { SmsCampaignPhase } from '@/shared/lib/api/openapi/enumerations'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { useHeaderAction } from '@/shell/page/header-action.store'
import { Loaded } from '@/shell/page/Loaded'
import { Badge } from '@/ui/Badge'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { LoadMore } from '@/ui/lists/LoadMore'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { PageLead } from '@/ui/screens/PageLead'
import { buildCampaignPath, CUSTOMER_PATHS } from '../../customer-paths'
import { NoCustomersBanner } from '../record/CampaignNotices'
import { formatCampaignListDate } from '../record/campaign-schedule'
import { campaignBadgeVariant, describeCampaignState, matchesPhaseFilter } from '../record/campaign-status'
import { useCampaignListQuery } from '../record/campaigns.query'
import { useCampaignPermissions } from '../record/use-campaign-permissions'
import { useCustomersPresence } from '../record/use-customers-presence'
import { CampaignPhaseFilter } from './CampaignPhaseFilter'

/** The group messages of the business, and the way to a new one. */
export function CampaignListPage() {
  const { t } = useTranslation('smsCampaigns')
  const navigate = useNavigate()
  const businessId = useBusinessId()
  const { canSend } = useCampaignPermissions()
  const { noCustomers, checkingCustomers } = useCustomersPresence(businessId, canSend)
  const list = useCampaignListQuery(businessId)
  const [filter, setFilter] = useState<SmsCampaignPhase | null>(null)
  // Creation stays disabled while the customer check is still running, not only once it has found
  // nobody. Otherwise a quick press could open the form before the answer is in.
  const creation = {
    disabled: noCustomers || checkingCustomers,
    onClick: () => void navigate(CUSTOMER_PATHS.newCampaign),
  }
  // Null is handed over instead of skipping the call, because a hook must run on each render
  // whatever the permission says.
  useHeaderAction(canSend ? { id: 'sms-campaign-create', label: t('list.create'), icon: Plus, ...creation } : null)

  // An empty list has two causes with different ways out. With a phase chosen, the filter can be
  // cleared; without one, a first message can be created. The description is dropped when there
  // are no customers, as the banner above already explains that.
  const emptyPanel = filter ? (
    <EmptyStatePanel title={t('list.emptyFilter')}>
      <Button type="button" variant="outline" onClick={() => setFilter(null)}>
        {t('list.clearFilter')}
      </Button>
    </EmptyStatePanel>
  ) : (
    <EmptyStatePanel title={t('list.emptyTitle')} description={!noCustomers && t('list.emptyDescription')}>
      {canSend && (
        <Button type="button" {...creation}>
          <Plus aria-hidden />
          {t('list.emptyCreate')}
        </Button>
      )}
    </EmptyStatePanel>
  )
  return (
    <Container className="gap-3">
      {noCustomers && <NoCustomersBanner />}
      <PageLead>{t('list.description')}</PageLead>
      <CampaignPhaseFilter applied={filter} disabled={isUnreadable(list)} onApply={setFilter} />
      <Section flush>
        <Loaded query={list} placeholder={<ListSkeleton badge />}>
          {(campaigns) => {
            // The filter sees only the rows that are loaded so far. If ten are loaded and none is
            // in the chosen phase while another page exists, `shown` is empty but the empty panel
            // would be premature. The list is then drawn without rows and `LoadMore` stays in
            // reach. The panel appears only when nothing matches and `more` is 'none'.
            const shown = campaigns.filter(({ phase }) => matchesPhaseFilter(phase, filter))
            if (shown.length === 0 && list.more.state === 'none') return emptyPanel
            return (
              <>
                <ActionList
                  showDividers
                  items={shown}
                  getKey={({ id }) => id}
                  renderItem={(campaign) => <CampaignRow campaign={campaign} />}
                />
                <LoadMore more={list.more} label={t('list.loadMore')} className="p-card" />
              </>
            )
          }}
        </Loaded>
      </Section>
    </Container>
  )
}

/**
 * One row of the list. A campaign without a title falls back to the general one, so the row is
 * never left without a name to press. The badge takes its colour from the status alone, but its
 * text from the whole campaign, because credit that has since been bought changes the wording and
 * not the status.
 */
function CampaignRow({ campaign }: { campaign: SmsCampaign }) {
  const { t } = useTranslation('smsCampaigns')
  const { id, title, status, recipients, updatedAt } = campaign
  const navigate = useNavigate()
  // Empty facts are filtered out before joining, so that no separator dot is left hanging beside a
  // missing piece.
  const facts = [t('list.recipientCount', { count: formatNumber(recipients.valid) }), formatCampaignListDate(updatedAt)]
  return (
    <ActionListItem
      grouped
      leadingIcon={<Megaphone aria-hidden />}
      leadingIconColor="primary"
      title={title || t('detail.title')}
      // The title keeps the full width.
      subtitle={
        <span className="flex items-center gap-2">
          <span className="min-w-0 flex-1 truncate">{facts.filter(Boolean).join(' · ')}</span>
          <Badge size="sm" variant={campaignBadgeVariant(status)}>
            {describeCampaignState(campaign)}
          </Badge>
          <ChevronLeft aria-hidden className="-ms-1 size-5 shrink-0 stroke-[1.75] text-icon-faint" />
        </span>
      }
      onClick={() => navigate(buildCampaignPath(id))}
    />
  )
}

/*
 * Shows the editor for a message that isn't stored yet, or a panel with the permission text if the
 * user may not send. No campaign is passed, so the form starts empty, and a conflict, a lock and
 * leaving all lead back to the list.
 */
import '@/texts/smsCampaigns'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Container } from '@/ui/Container'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { CUSTOMER_PATHS } from '../../customer-paths'
import { useCampaignPermissions } from '../record/use-campaign-permissions'
import { CampaignEditor } from './CampaignEditor'

/** A new group message. */
export function CampaignEditorPage() {
  const { t } = useTranslation(['smsCampaigns', 'common'])
  const navigate = useNavigate()
  const businessId = useBusinessId()
  const { canSend } = useCampaignPermissions()
  // `replace` keeps this page out of the history. As `onConflict` it promises undefined, so the
  // editor gets no newer record to take over.
  const showList = () => void navigate(CUSTOMER_PATHS.campaigns, { replace: true })
  return (
    <Container className="pb-0">
      {canSend ? (
        <CampaignEditor
          businessId={businessId}
          onConflict={async () => showList()}
          onLeaveList={showList}
          onLocked={showList}
        />
      ) : (
        <EmptyStatePanel title={t('nav.title')} description={t('common:permissionDenied.message')} />
      )}
    </Container>
  )
}

/*
 * Decides what a user without a selected business sees: a list to choose from, the way to creating
 * one, a failed load with a retry, or a loading cover. The list and its status come from the
 * workspace context, while the query here supplies only the signs of failure and the means to
 * retry. Choosing a business selects it first and then goes to the remembered page.
 */
import { useQuery } from '@tanstack/react-query'
import { ChevronLeft, Plus, Store } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Navigate, useNavigate } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { businessesQuery } from '@/session/shared-queries'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import type { BusinessSummary } from '@/shared/lib/api/openapi/records/business'
import { sortBusinessesForSwitcher, WorkspaceRoleBadge } from '@/shell/layout/WorkspaceSwitcherSheet'
import { LoadingCover } from '@/shell/page/page-covers'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { PageLead } from '@/ui/screens/PageLead'
import { WorkspaceSupportTicketsSection } from '@/ui/screens/WorkspaceSupportTicketsSection'
import { buildWorkspaceCreatePath } from '../places/auth-paths'
import { useReturnTo } from './use-return-to'

export function WorkspaceHubPage() {
  const { returnTo } = useReturnTo()
  const { canAccessApp } = useAuth()
  const { status, businessList } = useWorkspace()
  // The query stays idle until the user may enter the app, so no error is counted before then.
  const { errorUpdateCount, isFetching, refetch } = useQuery({ ...businessesQuery, enabled: canAccessApp })
  // The order of these checks matters. A list that is already held wins over a later failed read,
  // so the user can still choose.
  if (businessList.length > 0) return <WorkspaceChooser businesses={businessList} />
  // Replaces the history entry: otherwise going back from the create page would land here and be
  // sent forward again.
  if (status === 'empty') return <Navigate to={buildWorkspaceCreatePath(returnTo)} replace />
  // The count of errors does not fall back when a retry starts, unlike the error state of a query
  // without data. So the error panel stays in place during the retry, with its button disabled,
  // instead of giving way to the cover.
  if (errorUpdateCount > 0) return <LoadError isRetrying={isFetching} onRetry={refetch} />
  return <LoadingCover />
}

function HubFrame({ children }: { children: ReactNode }) {
  const { t } = useTranslation('workspace')
  return (
    <Container>
      <PageContent className="gap-3">
        <PageLead>{t('hub.selectDescription')}</PageLead>
        {children}
      </PageContent>
    </Container>
  )
}

/**
 * The click handler calls onRetry without arguments, which keeps the click event from reaching
 * refetch as its options.
 */
function LoadError({ isRetrying, onRetry }: { isRetrying: boolean; onRetry: () => unknown }) {
  const { t } = useTranslation('workspace')
  return (
    <HubFrame>
      <Section flush>
        <div className="flex flex-col gap-4 p-card text-center">
          <p className="text-body-2 text-ink-2">{t('hub.loadError')}</p>
          <Button className="w-full" disabled={isRetrying} onClick={() => void onRetry()}>
            {t(isRetrying ? 'hub.retrying' : 'hub.retry')}
          </Button>
        </div>
      </Section>
    </HubFrame>
  )
}

function WorkspaceChooser({ businesses }: { businesses: BusinessSummary[] }) {
  const { t } = useTranslation('workspace')
  const navigate = useNavigate()
  const { selectBusiness } = useWorkspace()
  const { returnTo, enterBusiness } = useReturnTo()

  const choose = (business: BusinessSummary) => {
    // Must come before enterBusiness, which leaves for a page that needs the selection.
    selectBusiness(business)
    enterBusiness()
  }

  return (
    <HubFrame>
      <Section flush>
        <ActionList
          items={sortBusinessesForSwitcher(businesses)}
          getKey={({ id }) => id}
          showDividers
          renderItem={(business) => (
            <ActionListItem
              grouped
              leadingIcon={<Store aria-hidden />}
              leadingIconColor="primary"
              title={business.name}
              badge={<WorkspaceRoleBadge isOwner={business.isOwner} />}
              trailingIcon={<ChevronLeft aria-hidden />}
              onClick={() => choose(business)}
            />
          )}
        />
      </Section>
      <Section flush>
        <ActionListItem
          grouped
          leadingIcon={<Plus aria-hidden />}
          leadingIconColor="primary"
          title={t('hub.createWorkspace')}
          titleClassName="text-accent-deep"
          onClick={() => void navigate(buildWorkspaceCreatePath(returnTo))}
        />
      </Section>
      <WorkspaceSupportTicketsSection />
    </HubFrame>
  )
}

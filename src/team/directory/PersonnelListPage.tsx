/*
 * Shows the team of the current business with search, a status filter and pages, and above it the
 * sent invitations for those who may see them. The page calls the directory hook once and passes
 * its result down, so the toolbar, the rows and the pagination all work on the same search, filter
 * and page. The list is held back behind a skeleton while the first read of the invitations is
 * awaited, but not for long once the team is ready. The header button and the tour follow the same
 * read states.
 */
import { Plus } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { isUnreadable } from '@/session/query-helpers'
import { getReadState } from '@/session/read-state'
import {
  PERSONNEL_STATUS_FILTERS,
  useBusinessOwnerUserId,
  usePersonnelInvitesQuery,
} from '@/session/salon/personnel.query'
import { isBusinessOwnerPersonnel } from '@/session/salon/personnel-names'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { BusinessPersonnel } from '@/shared/lib/api/openapi/records/personnel'
import { toPaginationMeta } from '@/shared/lib/api/pagination-meta'
import { useHeaderAction } from '@/shell/page/header-action.store'
import { Loaded } from '@/shell/page/Loaded'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { TourReplayButton } from '@/shell/tours/TourReplayButton'
import { useTourRecord } from '@/shell/tours/tour-record'
import { useTourSurface } from '@/shell/tours/tour-signals'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { SearchInput } from '@/ui/fields/SearchInput'
import { FilterMenu } from '@/ui/filters/FilterMenu'
import { ActionList } from '@/ui/lists/ActionList'
import { Pagination } from '@/ui/lists/Pagination'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { PageContent } from '@/ui/screens/PageContent'
import { PageLead } from '@/ui/screens/PageLead'
import { AccessDeniedState } from '@/ui/screens/StateScreen'
import { useDebounce } from '@/ui/use-debounce'
import { SentInvitesSection } from '../invite/SentInvitesSection'
import { PERSONNEL_INVITE_PATH, personnelDetailPath } from '../member/personnel-detail-paths'
import { PersonnelListRow } from './PersonnelListRow'
import { type PersonnelDirectory, usePersonnelDirectory } from './use-personnel-directory'

const TOUR_ID = 'settings-personnel'

/** Everybody who works here, ten to a page, under those who have been invited. */
export function PersonnelListPage() {
  const { t } = useTranslation('personnel')
  const navigate = useNavigate()
  const businessId = useBusinessId()
  // Held here and not in Directory, so that its state does not depend on whether the skeleton or
  // the list is shown.
  const directory = usePersonnelDirectory(businessId)
  const { team } = directory
  const hasFailed = isUnreadable(team)
  // Two separate permissions: this one offers inviting, the next one shows the invitations already
  // sent. A user may hold either without the other.
  const mayInvite = useHasPermission(PERMISSIONS.STAFF_MANAGE)
  const seesInvites = useHasPermission(PERMISSIONS.PERSONNEL_UPDATE)
  const areInvitesAwaited = useInvitesWait(seesInvites, getReadState([team]) === 'ready')
  const tour = useTourRecord(businessId, TOUR_ID)
  // The list section carries a tour anchor and is absent while the skeleton stands in for it. The
  // surface therefore counts as ready only when the team has been read and the wait is over.
  useTourSurface('personnel', getReadState([team]) === 'ready' && !areInvitesAwaited)
  // Passing null leaves the header without this action. When the team cannot be read the button
  // stays visible but disabled.
  useHeaderAction(
    mayInvite
      ? {
          id: 'personnel-add',
          label: t('list.addPersonnel'),
          icon: Plus,
          disabled: hasFailed,
          tourAnchor: TOUR_ANCHORS.personnelInvite,
          onClick: () => navigate(PERSONNEL_INVITE_PATH),
        }
      : null,
  )

  return (
    <Container>
      <PageContent className="gap-3">
        <PageLead action={<TourReplayButton businessId={businessId} tourId={TOUR_ID} status={tour.status} />}>
          {t('list.description')}
        </PageLead>
        {seesInvites && <SentInvitesSection />}
        {areInvitesAwaited ? <DirectorySkeleton /> : <Directory directory={directory} mayInvite={mayInvite} />}
      </PageContent>
    </Container>
  )
}

/** The invitations stand above the team, which waits a moment for them: coming later, they push the rows down. */
function useInvitesWait(enabled: boolean, isTeamReady: boolean): boolean {
  // With enabled false this hook starts no read, so a user who may not see invitations does not
  // wait for them.
  const invites = usePersonnelInvitesQuery(useBusinessId(), { enabled })
  // Only the first read counts. A later refetch finds isFetched true, and the first failed attempt
  // ends the wait even while further attempts follow.
  const areAwaited = invites.isFetching && !invites.isFetched && invites.failureCount === 0
  // The patience starts to run out only when the team is ready. If the invitations come first,
  // areAwaited turns false and the list appears at once; if they are still missing when the
  // debounced value turns true, the list appears without them.
  const areLate = useDebounce(areAwaited && isTeamReady)
  return areAwaited && !areLate
}

function Directory({ directory, mayInvite }: { directory: PersonnelDirectory; mayInvite: boolean }) {
  const { t } = useTranslation('personnel')
  const { team } = directory
  // An unreadable team disables the toolbar and hides the pagination. The pagination is also left
  // out for an empty page, and it is disabled during a fetch, so that no second page change starts
  // meanwhile.
  const hasFailed = isUnreadable(team)
  return (
    <>
      <Toolbar directory={directory} disabled={hasFailed} />
      <Section flush tourAnchor={TOUR_ANCHORS.personnelList}>
        <Loaded
          query={team}
          placeholder={<ListSkeleton rows={10} leading="avatar" />}
          failure={{ title: t('list.errorTitle'), description: t('list.errorDescription') }}
          forbidden={<AccessDeniedState title={t('list.errorTitle')} description={t('list.errorForbidden')} />}
        >
          {({ items }) => {
            // Rows come first, then the reason for having none: without a filter the team itself
            // is empty, and with one nothing matched. Only the former offers to invite somebody.
            if (items.length > 0) return <PersonnelRows members={items} />
            if (!directory.isFiltered) return <EmptyTeam mayInvite={mayInvite} />
            return <EmptyStatePanel title={t('list.noResults')} description={t('list.noResultsDescription')} />
          }}
        </Loaded>
      </Section>
      {!hasFailed && team.data?.meta && team.data.items.length > 0 && (
        <Pagination
          {...toPaginationMeta(team.data.meta)}
          page={directory.page}
          className="self-center"
          disabled={team.isFetching}
          startsAtTop
          onPageChange={directory.openPage}
        />
      )}
    </>
  )
}

/**
 * Mirrors the shape of Directory, one bar above ten avatar rows, the same rows that Loaded shows
 * as its placeholder. Changing from one to the other thus moves little on the screen.
 */
function DirectorySkeleton() {
  return (
    <>
      <Skeleton className="h-12" />
      <Section flush>
        <ListSkeleton rows={10} leading="avatar" />
      </Section>
    </>
  )
}

function Toolbar({ directory, disabled }: { directory: PersonnelDirectory; disabled: boolean }) {
  // Keys without a prefix are looked up in the first namespace, 'personnel'; the cancel label
  // names 'common' itself.
  const { t } = useTranslation(['personnel', 'common'])
  return (
    <div className="flex gap-2">
      <FilterMenu
        label={t('list.filterMenuAria')}
        hint={t('list.filterMenuHint')}
        title={t('list.filtersDrawerTitle')}
        description={t('list.filtersDrawerDescription')}
        question={t('list.filterStatusSection')}
        cancelLabel={t('common:cancel')}
        applyLabel={t('list.applyFilters')}
        options={PERSONNEL_STATUS_FILTERS.map((value) => ({ value, label: t(`filters.${value}`) }))}
        value={directory.status}
        onApply={directory.applyStatus}
        disabled={disabled}
      />
      <SearchInput value={directory.text} onChange={directory.setText} label={t('list.search')} disabled={disabled} />
    </div>
  )
}

function PersonnelRows({ members }: { members: readonly BusinessPersonnel[] }) {
  const navigate = useNavigate()
  const { user } = useAuth()
  // Found once for the whole list, then compared with each member in renderItem. The check for the
  // current user also asks for a user: without it, a missing user and an entry without a member
  // would compare undefined with undefined and earn the badge.
  const ownerUserId = useBusinessOwnerUserId(useBusinessId(), members)
  return (
    <ActionList
      showDividers
      items={members}
      getKey={({ id }) => id}
      renderItem={(personnel) => (
        <PersonnelListRow
          personnel={personnel}
          isOwner={isBusinessOwnerPersonnel(personnel, ownerUserId)}
          isCurrentUser={Boolean(user) && personnel.member?.id === user?.id}
          onClick={() => navigate(personnelDetailPath(personnel.id))}
        />
      )}
    />
  )
}

/**
 * Without the permission to invite, the explanation stands alone, with no link.
 */
function EmptyTeam({ mayInvite }: { mayInvite: boolean }) {
  const { t } = useTranslation('personnel')
  return (
    <EmptyStatePanel title={t('list.empty')} description={t('list.emptyDescription')}>
      {mayInvite && (
        <Button asChild>
          <Link to={PERSONNEL_INVITE_PATH}>
            <Plus aria-hidden />
            {t('list.addFirstPersonnel')}
          </Link>
        </Button>
      )}
    </EmptyStatePanel>
  )
}

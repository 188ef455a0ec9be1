/*
 * Shows, ten rows at a time, the customers whose follow-up has fallen due, and lets the user
 * filter them by service or add those already booked. Page and filter live in the list address:
 * they are read from there, go into the due query, and a new choice is written back there. The
 * business's services are read beside it and decide whether filters, rows or the hint to set up a
 * follow-up service are drawn. Rows then pass through `groupMaintenanceDueRows` into the action
 * list.
 */
import { Timer } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { keepPagedData } from '@/session/query-helpers'
import { useBusinessServices } from '@/session/salon/services.query'
import { useHasPermission, usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { toPaginationMeta } from '@/shared/lib/api/pagination-meta'
import { useLastPage, useListAddress } from '@/shell/lists/use-list-address'
import { Loaded } from '@/shell/page/Loaded'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { TourReplayButton } from '@/shell/tours/TourReplayButton'
import { useTourRecord } from '@/shell/tours/tour-record'
import { setFollowUpDueTourSignal, useTourSignal } from '@/shell/tours/tour-signals'
import { FOLLOW_UP_DUE_TOUR_ID } from '@/shell/tours/tour-starts'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { ActionList } from '@/ui/lists/ActionList'
import { Pagination } from '@/ui/lists/Pagination'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { Skeleton } from '@/ui/Skeleton'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { PageContent } from '@/ui/screens/PageContent'
import { PageLead } from '@/ui/screens/PageLead'
import { canCreateAppointment } from '../visit/appointment-status-transitions'
import { type MaintenanceDuePage as DuePage, useMaintenanceDueQuery } from '../visit-data/maintenance-due.query'
import { groupMaintenanceDueRows } from './due-row-groups'
import { type MaintenanceDueFilter, MaintenanceDueFilters } from './MaintenanceDueFilters'
import { MaintenanceDueListRow } from './MaintenanceDueListRow'

const PAGE_SIZE = 10

/** Whose follow-up has fallen due: to be called, or booked at once. */
export function MaintenanceDuePage() {
  const { t } = useTranslation('appointments')
  const businessId = useBusinessId()
  const { status: tourStatus } = useTourRecord(businessId, FOLLOW_UP_DUE_TOUR_ID)
  const address = useListAddress(['service', 'booked'])
  const { params, page, choose, openPage } = address
  // `booked` counts by being there, not by its value: `?service=refill&booked=1` gives `serviceId:
  // 'refill', includeBooked: true`, and `booked=0` would include booked rows too.
  const filter = { serviceId: params.get('service') ?? '', includeBooked: params.has('booked') }
  // Who may not see the services still gets the list, only without its filters.
  const seesServices = useHasPermission(PERMISSIONS.SERVICE_READ)
  // Without the permission this query is switched off and `data` stays undefined, which the lines
  // below take as "not known" and not as "none".
  const services = useBusinessServices(businessId, { includeMaintenances: true, enabled: seesServices })
  // An empty service is sent as undefined, which asks for all services. This query does not wait
  // for the services, so both are read side by side. On a change of page or filter the old rows
  // may stay as placeholder data, and `isPlaceholderData` then dims the list and blocks the pager.
  const due = useMaintenanceDueQuery(
    businessId,
    { page, limit: PAGE_SIZE, serviceId: filter.serviceId || undefined, includeBooked: filter.includeBooked },
    { placeholderData: keepPagedData(businessId), refetchOnWindowFocus: true },
  )
  // Empty while the services load, when they failed or may not be seen, and when none is a
  // follow-up; in each case the filters stay away.
  const followUps = (services.data ?? []).filter(({ isMaintenanceService }) => isMaintenanceService)
  // Only a list that was really read and holds no follow-up service counts as not configured. With
  // `data` undefined the due rows are shown, so a failed or forbidden read of the services does
  // not hide them.
  const isConfigured = services.data === undefined || followUps.length > 0
  // Ready once the services have settled and, where there is something to list, the first due rows
  // have too. If nothing is configured, the due query is not waited for, since its rows are not
  // drawn.
  const isReady = !services.isLoading && !(isConfigured && due.isLoading)
  // The tour learns whether the filters are on the page, because their anchor is drawn under the
  // same condition.
  useTourSignal(setFollowUpDueTourSignal, { businessId, isReady, showFilters: followUps.length > 0 })

  // Who was called and booked meanwhile may have emptied the last page.
  useLastPage(address, due.isPlaceholderData ? undefined : due.data?.meta.totalPages)

  // A single page gets no pager. With 23 rows due at ten a page there would be three, and the
  // pager shows.
  const hasPages = isReady && isConfigured && due.data && due.data.meta.totalPages > 1
  const meta = hasPages ? toPaginationMeta(due.data.meta) : null
  return (
    <Container>
      <PageContent>
        <PageLead
          className="-mb-4"
          action={<TourReplayButton businessId={businessId} tourId={FOLLOW_UP_DUE_TOUR_ID} status={tourStatus} />}
        >
          {t('maintenance.due.pageDescription')}
        </PageLead>
        {services.isLoading && <Skeleton className="h-13.5 rounded-card" />}
        {followUps.length > 0 && (
          <div data-tour={TOUR_ANCHORS.followUpDueFilters}>
            <MaintenanceDueFilters
              {...filter}
              options={[
                { id: '', label: t('maintenance.due.allServices') },
                ...followUps.map(({ id, name }) => ({ id, label: name })),
              ]}
              onApply={({ serviceId, includeBooked }) =>
                choose({ service: serviceId, booked: includeBooked ? '1' : '' })
              }
            />
          </div>
        )}
        <SectionGroup title={t('maintenance.due.listTitle')} icon={<Timer aria-hidden />} color="neutral">
          <Section flush tourAnchor={TOUR_ANCHORS.followUpDueList}>
            {services.isLoading ? (
              <ListSkeleton />
            ) : isConfigured ? (
              <Loaded query={due} placeholder={<ListSkeleton />}>
                {({ items }) => (
                  <DueList items={items} includeBooked={filter.includeBooked} isOld={due.isPlaceholderData} />
                )}
              </Loaded>
            ) : (
              <NotConfigured />
            )}
          </Section>
          {meta && (
            <Pagination
              {...meta}
              className="self-center"
              disabled={due.isPlaceholderData}
              startsAtTop
              onPageChange={openPage}
            />
          )}
        </SectionGroup>
      </PageContent>
    </Container>
  )
}

/**
 * Who may create services gets a link to them; the others get a text without a button, as they
 * could not act on it.
 */
function NotConfigured() {
  const { t } = useTranslation('appointments')
  const canCreate = useHasPermission(PERMISSIONS.SERVICE_CREATE)
  return (
    <EmptyStatePanel
      title={t('maintenance.due.notConfiguredTitle')}
      description={t(canCreate ? 'maintenance.due.notConfiguredDescription' : 'maintenance.due.notConfiguredStaffHint')}
    >
      {canCreate && (
        <Button size="sm" asChild>
          <Link to="/services">{t('maintenance.due.notConfiguredCta')}</Link>
        </Button>
      )}
    </EmptyStatePanel>
  )
}

interface DueListProps extends Pick<DuePage, 'items'>, Pick<MaintenanceDueFilter, 'includeBooked'> {
  /** The rows of the last page or filter still show; the new ones are on their way. */
  isOld: boolean
}

/**
 * The right to book is worked out once here and handed to each row.
 */
function DueList({ items, includeBooked, isOld }: DueListProps) {
  const { t } = useTranslation('appointments')
  const { hasPermission } = usePermissions()
  const canBook = canCreateAppointment(hasPermission)
  if (items.length === 0) {
    return (
      <EmptyStatePanel title={t('maintenance.due.emptyTitle')} description={t('maintenance.due.emptyDescription')} />
    )
  }
  // One customer can be due for several services, so the key joins both ids; the customer's id
  // alone would repeat.
  return (
    <ActionList
      showDividers
      groups={groupMaintenanceDueRows(items, includeBooked, (id) => t(`maintenance.due.groups.${id}`))}
      getKey={({ customerId, serviceId }) => `${customerId}-${serviceId}`}
      renderItem={(row) => <MaintenanceDueListRow row={row} canBook={canBook} />}
      containerClassName={isOld ? 'opacity-60' : undefined}
    />
  )
}

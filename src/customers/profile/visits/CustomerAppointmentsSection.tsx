/*
 * Shows a customer's visits under tabs for the filters, grouped by day, with a pager below. The
 * parent holds the view, meaning filter, page and whether to scroll; tabs and pager only ask for a
 * new one. For "all", the rows come from a page the service serves; for the other filters they are
 * cut from the whole history on the client. Both ways end in the same shape, so the list and the
 * pager don't need to know which one was used.
 */
import { CalendarPlus } from 'lucide-react'
import { useEffect, useMemo, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import type { Read } from '@/session/read-state'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { toPaginationMeta } from '@/shared/lib/api/pagination-meta'
import { Loaded } from '@/shell/page/Loaded'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionList, ActionListGroupHeader } from '@/ui/lists/ActionList'
import { Pagination } from '@/ui/lists/Pagination'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { EmptyState } from '@/ui/screens/StateScreen'
import { Tabs, TabsList, TabsTrigger } from '@/ui/Tabs'
import { CustomerAppointmentRow } from './CustomerAppointmentRow'
import {
  CUSTOMER_APPOINTMENT_FILTERS,
  type CustomerAppointmentFilter,
  type CustomerAppointmentsPage,
  groupCustomerAppointmentsByDay,
  pageCustomerAppointments,
  sortCustomerAppointments,
} from './customer-appointments'
import { useCustomerAllAppointmentsQuery, useCustomerAppointmentsPage } from './customer-appointments.query'

export interface AppointmentsView {
  filter: CustomerAppointmentFilter
  /**
   * Counted from 1; choosing a tab goes back to 1, since the page reached under one filter may not
   * exist under another.
   */
  page: number
  /** Chosen away from the section's top, to which the page then scrolls. */
  scrolls?: boolean
}

/** The service pages all of her visits; it can't part upcoming from past, so those come from the whole history. */
function useCustomerAppointments(
  customerId: string,
  { filter, page }: AppointmentsView,
): Read<CustomerAppointmentsPage> {
  const businessId = useBusinessId()
  // Both hooks run at every render, as hooks must, and the last argument tells which one is
  // wanted. With "past" the history gets true and the served page false; with "all" it is the
  // other way round.
  const history = useCustomerAllAppointmentsQuery(businessId, customerId, filter !== 'all')
  const served = useCustomerAppointmentsPage(businessId, customerId, page, filter === 'all')
  // Stays undefined until the history is there, so that loading isn't mistaken for an empty list.
  // Turning a page only cuts another piece from the history already held.
  const chosen = useMemo(
    () => history.data && pageCustomerAppointments(history.data, filter, page),
    [history.data, filter, page],
  )
  // Keeps the rest of the read's state and swaps the data alone, so loading and failure still show
  // as those of the history.
  if (filter !== 'all') return { ...history, data: chosen }
  // Sorts within the served page only; which visits fall on which page is up to the service.
  // Without meta there is no pagination, and the pager is not drawn.
  const data = served.data && {
    items: sortCustomerAppointments(served.data.items, filter),
    pagination: served.data.meta && toPaginationMeta(served.data.meta),
  }
  return { ...served, data }
}

interface CustomerAppointmentsSectionProps {
  customerId: string
  /**
   * Has to stay the same object until something is chosen. The scroll effect compares it by
   * identity, so a new but equal object at each render would scroll again and again.
   */
  view: AppointmentsView
  onViewChange: (view: AppointmentsView) => void
  /** Null for who may not book. */
  bookPath: string | null
}

export function CustomerAppointmentsSection({
  customerId,
  view,
  onViewChange,
  bookPath,
}: CustomerAppointmentsSectionProps) {
  const { t } = useTranslation('customers')
  const visits = useCustomerAppointments(customerId, view)
  // Read here because the pager stands outside Loaded and must cope with data that isn't there
  // yet.
  const pagination = visits.data?.pagination
  const section = useRef<HTMLDivElement>(null)
  // Turns true when the first rows arrive, which runs the effect below once more.
  const hasRows = visits.data !== undefined
  // biome-ignore lint/correctness/useExhaustiveDependencies: until the rows are there, the page is too short to scroll that far
  useEffect(() => {
    // Turning to page 3 sets scrolls, so the section's top comes into view. If the rows are still
    // missing, this runs at once and again when they come. A tab press builds a view without
    // scrolls, so the page stays where it is.
    if (view.scrolls) void section.current?.scrollIntoView({ behavior: 'smooth', block: 'start' })
  }, [view, hasRows])
  return (
    <div
      ref={section}
      id="customer-appointments"
      className="scroll-mt-[calc(var(--kavendo-safe-area-top)+var(--main-header-height)+12px)]"
    >
      <LabeledGroup label={t('detail.recentAppointments')}>
        <Section flush tourAnchor={TOUR_ANCHORS.customerProfileAppointments}>
          <Tabs
            value={view.filter}
            onValueChange={(filter) => onViewChange({ filter, page: 1 })}
            className="p-card lg:max-w-96"
          >
            <TabsList aria-label={t('detail.appointments.filter.label')}>
              {CUSTOMER_APPOINTMENT_FILTERS.map((filter) => (
                <TabsTrigger key={filter} value={filter} className="flex-1">
                  {t(`detail.appointments.filter.${filter}`)}
                </TabsTrigger>
              ))}
            </TabsList>
          </Tabs>
          <Loaded
            query={visits}
            size="compact"
            placeholder={<ListSkeleton rows={3} badge />}
            failure={{ title: t('detail.appointments.loadError') }}
          >
            {({ items }) =>
              items.length === 0 ? (
                <NoAppointments filter={view.filter} bookPath={bookPath} />
              ) : (
                <ActionList
                  showDividers
                  groups={groupCustomerAppointmentsByDay(items)}
                  getKey={({ id }) => id}
                  renderGroupHeader={({ label }) => <ActionListGroupHeader>{label}</ActionListGroupHeader>}
                  renderItem={(appointment) => <CustomerAppointmentRow appointment={appointment} />}
                  containerClassName={visits.isPlaceholderData ? 'opacity-60' : undefined}
                />
              )
            }
          </Loaded>
        </Section>
        {pagination && pagination.totalItems > 0 && (
          <Pagination
            {...pagination}
            className="mt-1 self-center"
            disabled={visits.isPlaceholderData}
            onPageChange={(page) => onViewChange({ ...view, page, scrolls: true })}
          />
        )}
      </LabeledGroup>
    </div>
  )
}

/**
 * Each filter has its own text for an empty list. The booking button goes with it only where there
 * is a path to book.
 */
function NoAppointments({ filter, bookPath }: { filter: CustomerAppointmentFilter; bookPath: string | null }) {
  const { t } = useTranslation('customers')
  return (
    <EmptyState size="compact" className="pt-3" title={t(`detail.appointments.empty.${filter}`)}>
      {bookPath && (
        <Button size="sm" asChild>
          <Link to={bookPath}>
            <CalendarPlus aria-hidden />
            {t('detail.actions.book')}
          </Link>
        </Button>
      )}
    </EmptyState>
  )
}

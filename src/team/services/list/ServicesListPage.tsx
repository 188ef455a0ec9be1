/*
 * Loads the services of the business and shows them as a searchable, sorted and paged list of
 * cards. Services become rows once per load; filters from the address then pick and order the
 * rows, and one page of them is cut out and drawn. Choices in the toolbar and chips go back into
 * the address, which renders the list anew. A business without services, a search without results
 * and a load in progress each have their own view.
 */
import { ChartColumn, ChevronLeft, Plus, TriangleAlert, X } from 'lucide-react'
import { memo, useDeferredValue, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate, useSearchParams } from 'react-router'
import { QUIET } from '@/session/error-toasts'
import { useBusinessServices } from '@/session/salon/services.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { takePage } from '@/shared/lib/api/pagination-meta'
import { useListAddress } from '@/shell/lists/use-list-address'
import { useHeaderAction } from '@/shell/page/header-action.store'
import { Loaded } from '@/shell/page/Loaded'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { useTourSurface } from '@/shell/tours/tour-signals'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { InlineNotice } from '@/ui/InlineNotice'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Pagination } from '@/ui/lists/Pagination'
import { CardSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { Skeleton } from '@/ui/Skeleton'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { PageContent } from '@/ui/screens/PageContent'
import { PageLead } from '@/ui/screens/PageLead'
import { SERVICE_CREATE_PATH } from '../service-paths'
import { ServiceCard } from './ServiceCard'
import { ServiceCategoryChips, ServiceListToolbar } from './ServiceListToolbar'
import {
  isFiltered,
  readServiceFilters,
  SERVICE_FILTER_PARAMS,
  SERVICES_PAGE_SIZE,
  type ServiceListFilters,
  type ServiceRow,
  selectServiceRows,
  toServiceFilterParams,
  toServiceRows,
} from './service-list'

const CARD_GRID = 'grid grid-cols-1 gap-3 lg:grid-cols-2'

/** The price list. It is read at each opening, and searched, sorted and paged on the device. */
export function ServicesListPage() {
  const { t } = useTranslation('services')
  const navigate = useNavigate()
  // 'always' makes React Query fetch on mount even when the cached list still counts as fresh;
  // cached data can be shown meanwhile.
  const services = useBusinessServices(useBusinessId(), { meta: QUIET, refetchOnMount: 'always' })
  // Blank text in the address trims to an empty string, which counts as no link: neither the
  // banner shows nor is the list emptied.
  const linkedResourceId = useSearchParams()[0].get('linkedResourceTypeId')?.trim()
  const mayCreate = useHasPermission(PERMISSIONS.SERVICE_CREATE)
  // The signal turns true only when data has arrived, since the list and its tour anchor are not
  // drawn before that.
  useTourSurface('services', services.data !== undefined)
  // Null stands for no action, so the hook is called on every render whether or not the person may
  // create.
  useHeaderAction(
    mayCreate
      ? {
          id: 'services-create',
          label: t('list.addService'),
          icon: Plus,
          tourAnchor: TOUR_ANCHORS.servicesCreate,
          onClick: () => navigate(SERVICE_CREATE_PATH),
        }
      : null,
  )
  return (
    <Container>
      <PageContent className="gap-3">
        <PageLead>{t('list.subtitle')}</PageLead>
        {linkedResourceId && <LinkedResourceBanner />}
        <Loaded query={services} placeholder={<ServiceListSkeleton />} failure={{ title: t('errors.loadFailed') }}>
          {(list) => <ServiceList services={list} hidesAll={Boolean(linkedResourceId)} />}
        </Loaded>
      </PageContent>
    </Container>
  )
}

/** They live in the address: each price that was saved leads back to the next one. */
function useServiceListFilters() {
  // search is the text held in the address and text is what is typed right now; they differ while
  // the typing has not yet settled.
  const { params, search, text, setText, choose, openPage, ...address } = useListAddress(SERVICE_FILTER_PARAMS)
  // Filtering uses the typed text, so the page number in the address may belong to an older
  // search. On page 3 with no search, typing 'gel' shows page 1 of the matches at once, and the
  // address page counts again when both texts agree.
  return {
    filters: { ...readServiceFilters(params), search: text },
    // Only status, category and sort get through here. A search in the changes would be dropped by
    // toServiceFilterParams, so typed text has to go through setText.
    changeFilters: (changes: Partial<ServiceListFilters>) => choose(toServiceFilterParams(changes)),
    setText,
    // The list follows each letter at once, the address once she pauses.
    page: text.trim() === search ? address.page : 1,
    openPage,
  }
}

interface ServiceListProps {
  services: readonly Service[]
  /** The address asks for the services of a room or a device, and the app keeps none. */
  hidesAll: boolean
}

function ServiceList({ services, hidesAll }: ServiceListProps) {
  const { t } = useTranslation('services')
  const { filters, changeFilters, setText, page, openPage } = useServiceListFilters()
  // toServiceRows builds new objects on every call. Without the memo each letter typed would give
  // every card a new service prop, and the memoised cards would gain nothing.
  const all = useMemo(() => toServiceRows(services), [services])
  // Stays below the hooks: returning before them would change how many run between renders. It
  // tests the unfiltered rows, so a search without matches does not end up in the view for an
  // empty business.
  if (all.length === 0) return <NoServices />

  // With hidesAll the list counts as having no results, while the toolbar and the chips stay, as
  // they are built from all rows.
  const found = hidesAll ? [] : selectServiceRows(all, filters)
  // A page past the end gives way to the last one that has rows. With 20 rows and page 3 in the
  // address, rows 11 to 20 are shown and pagination.page is 2.
  const { items: rows, pagination } = takePage(found, page, SERVICES_PAGE_SIZE)
  return (
    <>
      <ServiceListToolbar filters={filters} onChange={changeFilters} onSearch={setText} />
      <ServiceCategoryChips rows={all} filters={filters} onChange={changeFilters} />
      {rows.length === 0 ? (
        <Section tourAnchor={TOUR_ANCHORS.servicesList}>
          <EmptyStatePanel title={t('list.noResults')} description={t('list.noResultsDescription')} />
        </Section>
      ) : (
        <SectionGroup className="mt-2" title={t(isFiltered(filters) ? 'list.headingFiltered' : 'list.headingAll')}>
          <ServiceCards rows={rows} />
          <Pagination {...pagination} className="self-center" startsAtTop onPageChange={openPage} />
        </SectionGroup>
      )}
      <ServicesReportsLink />
    </>
  )
}

/**
 * Needed for the deferred list below: the urgent render passes the same rows again, and only
 * memoised cards can skip that work.
 */
const SteadyServiceCard = memo(ServiceCard)

/** A page of cards takes a slow phone a while: the key or the tap that asked for it is answered first. */
function ServiceCards({ rows }: { rows: readonly ServiceRow[] }) {
  // On a change React first renders with the previous rows, then with the new ones in a render
  // that further input can interrupt. For a moment the cards may therefore lag behind the toolbar
  // and the pagination.
  return (
    <ul data-tour={TOUR_ANCHORS.servicesList} className={CARD_GRID}>
      {useDeferredValue(rows).map((service) => (
        <li key={service.id}>
          <SteadyServiceCard service={service} />
        </li>
      ))}
    </ul>
  )
}

function NoServices() {
  const { t } = useTranslation('services')
  // Decides what stands under the empty text: a link to the create form, or a hint for staff who
  // may not add services.
  const mayCreate = useHasPermission(PERMISSIONS.SERVICE_CREATE)
  return (
    <Section tourAnchor={TOUR_ANCHORS.servicesList}>
      <EmptyStatePanel title={t('list.empty')} description={t('list.emptyDescription')}>
        {mayCreate ? (
          <Button asChild>
            <Link to={SERVICE_CREATE_PATH}>
              <Plus aria-hidden />
              {t('list.addFirstService')}
            </Link>
          </Button>
        ) : (
          <p className="text-caption text-ink-3">{t('list.emptyStaffHint')}</p>
        )}
      </EmptyStatePanel>
    </Section>
  )
}

function LinkedResourceBanner() {
  const { t } = useTranslation('services')
  const [query, setQuery] = useSearchParams()

  function clear() {
    // Spreading the search params gives name and value pairs, so filters, sorting and repeated
    // names survive and only the two names of the link are taken out.
    const others = [...query].filter(([name]) => name !== 'linkedResourceTypeId' && name !== 'linkedResourceName')
    // Replacing the entry keeps the Back button from returning to the emptied list. Once the
    // parameter is gone, the page drops the banner and hidesAll turns false.
    setQuery(others, { replace: true })
  }

  return (
    <InlineNotice
      variant="warning"
      icon={<TriangleAlert />}
      message={
        <div className="flex flex-wrap items-center justify-between gap-2">
          {t('list.linkedResourceDeleted')}
          <Button variant="outline" size="xs" onClick={clear}>
            <X aria-hidden />
            {t('list.clearLinkedFilter')}
          </Button>
        </div>
      }
    />
  )
}

function ServicesReportsLink() {
  const { t } = useTranslation('services')
  const navigate = useNavigate()
  return (
    <Section flush wrapperClassName="mt-4">
      <ActionListItem
        grouped
        leadingIcon={<ChartColumn aria-hidden />}
        title={t('list.reportsCta.title')}
        subtitle={t('list.reportsCta.description')}
        subtitleClassName="line-clamp-2"
        trailingIcon={<ChevronLeft aria-hidden />}
        onClick={() => navigate('/reports/services')}
      />
    </Section>
  )
}

function ServiceListSkeleton() {
  // Uses the same grid as the loaded cards, so the columns stay put when they arrive. It is hidden
  // from screen readers because it carries no content.
  return (
    <div aria-hidden className="flex flex-col gap-3">
      <Skeleton className="h-12" />
      <Skeleton className="h-9 w-2/3 rounded-full" />
      <div className={`mt-10 ${CARD_GRID}`}>
        <CardSkeleton block="h-24" />
        <CardSkeleton block="h-24" />
        <CardSkeleton block="h-24" />
      </div>
    </div>
  )
}

/*
 * Draws the start page of the customers' area around a single short list query. Its rows fill the
 * recent card, its total tells whether the salon has any customers yet, and both are reported to
 * the tour signal. The search entry and the "view all" row lead on to the full directory, so
 * nothing is searched or paged here. The tools and shortcuts cards stand on their own and don't
 * wait for the query.
 */
import { ChevronLeft, Plus, Search } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { QUIET } from '@/session/error-toasts'
import { isUnreadable } from '@/session/query-helpers'
import { useCustomersListQuery } from '@/session/salon/customers-list.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Loaded } from '@/shell/page/Loaded'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { setCustomersListTourSignal, useTourSignal } from '@/shell/tours/tour-signals'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionListItem } from '@/ui/lists/ActionList'
import { useSteadyRows } from '@/ui/lists/use-steady-rows'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { CUSTOMER_PATHS } from '../customer-paths'
import { CustomerRows } from './CustomerListCard'
import { buildCustomerDirectoryPath } from './directory-params'
import { EmptyDirectory } from './EmptyDirectory'
import { CustomerShortcutsCard, CustomerToolsCard } from './HubLinks'
import { RECENT_CUSTOMERS_LIMIT, readListTotal } from './hub-rules'

/** Where the customers' area starts: find one, add one, or follow them up. */
export function CustomersHubPage() {
  const { t } = useTranslation('customers')
  const businessId = useBusinessId()
  const canCreate = useHasPermission(PERMISSIONS.CUSTOMER_CREATE)
  const recent = useCustomersListQuery(businessId, { limit: RECENT_CUSTOMERS_LIMIT, meta: QUIET })
  // Null while the first read runs, and also when the answer carries no total.
  const totalItems = readListTotal(recent.data?.meta)
  // Undefined rows are not zero rows: while loading or after a failure this is false, so the
  // recent card stays and can show its skeleton or its retry button.
  const hasNoRows = recent.data?.data.length === 0
  // Both the rows and the total must say none. No rows with an unknown total hides the recent card
  // but doesn't call the salon empty. When this is true the add button in the top bar gives way to
  // the one in `EmptyDirectory`, which carries the same tour anchor, so the two are not on the
  // page together.
  const isEmpty = hasNoRows && totalItems === 0
  const hasError = isUnreadable(recent)
  // A failed first read also has no data, so the error is ruled out; otherwise the tour would be
  // told that the page is still loading.
  const isLoading = !recent.data && !hasError
  // The full directory reports through the same signal. Here no search can be active, hence the
  // fixed false.
  useTourSignal(setCustomersListTourSignal, { businessId, totalItems, isLoading, hasError, hasActiveSearch: false })

  return (
    <Container>
      <PageContent className="pt-1">
        <div className="flex gap-2">
          <SearchEntry />
          {canCreate && !isEmpty && (
            <Button asChild size="sm" className="h-12 rounded-control" data-tour={TOUR_ANCHORS.customersCreate}>
              <Link to={CUSTOMER_PATHS.create}>
                <Plus aria-hidden />
                {t('addCustomer')}
              </Link>
            </Button>
          )}
        </div>
        <CustomerToolsCard />
        {!hasNoRows && <RecentCustomersCard recent={recent} />}
        {isEmpty && (
          <Section flush tourAnchor={TOUR_ANCHORS.customersEmpty}>
            <EmptyDirectory
              title={t('hub.emptyTitle')}
              description={t('hub.emptyDescription')}
              contactsLabel={t('hub.importContacts')}
              addAnchor={TOUR_ANCHORS.customersCreate}
            />
          </Section>
        )}
        <CustomerShortcutsCard />
      </PageContent>
    </Container>
  )
}

/** Looks like the directory's box, and leads into it. */
function SearchEntry() {
  // A link and not an input: nothing can be typed here. The path carries `focus=search`, which
  // makes the directory move the cursor into its real search box on arrival.
  const { t } = useTranslation('customers')
  return (
    <Link
      to={buildCustomerDirectoryPath({ focusSearch: true })}
      className="focus-ring flex h-12 min-w-0 flex-1 items-center gap-2.5 rounded-control border border-control bg-surface px-3 text-body-2 text-ink-3 transition-colors duration-120 hover:bg-canvas active:bg-sunken"
    >
      <Search aria-hidden strokeWidth={1.75} className="size-5 shrink-0" />
      <span className="line-clamp-2 text-balance text-caption sm:text-body-2">{t('search.placeholder')}</span>
    </Link>
  )
}

/**
 * Takes the page's own query, so that the card and the page's empty check judge the same answer.
 * The list is cut at the limit: if the cached page has grown from 5 rows to 6, still 5 are drawn.
 * The "view all" row is a child of `Loaded` and comes with the loaded rows.
 */
function RecentCustomersCard({ recent }: { recent: ReturnType<typeof useCustomersListQuery> }) {
  const { t } = useTranslation('customers')
  const navigate = useNavigate()
  const rowsRef = useSteadyRows<HTMLUListElement>(recent.data?.data)
  return (
    <LabeledGroup label={t('hub.recentTitle')}>
      <Section flush>
        <Loaded
          query={recent}
          size="compact"
          placeholder={<ListSkeleton leading="avatar" />}
          failure={(retry) => (
            <div role="alert" className="flex items-center justify-between gap-3 p-card text-body-2 text-ink-2">
              {t('hub.recentErrorTitle')}
              <Button variant="outline" size="sm" onClick={retry}>
                {t('hub.recentRetry')}
              </Button>
            </div>
          )}
        >
          {({ data: customers }) => (
            <>
              {/* A customer who was just written joins the page before it is read again. */}
              <CustomerRows compact customers={customers.slice(0, RECENT_CUSTOMERS_LIMIT)} rowsRef={rowsRef} />
              <ActionListItem
                grouped
                size="sm"
                title={t('hub.viewAll')}
                className="border-hairline border-t"
                titleClassName="text-accent-pressed"
                trailingIcon={<ChevronLeft aria-hidden />}
                onClick={() => navigate(buildCustomerDirectoryPath())}
              />
            </>
          )}
        </Loaded>
      </Section>
    </LabeledGroup>
  )
}

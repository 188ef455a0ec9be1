/*
 * Draws the directory of customers with its search box and pager. The address is the source of
 * truth: `useDirectoryAddress` gives page and search, `useDirectoryRows` reads the rows for them,
 * and `CustomerDirectory` derives the count line, the list, the pager and the tour signal from
 * that one result. The search box and the pager don't touch the rows but change the address, which
 * leads to the next read.
 */
import { Plus } from 'lucide-react'
import { useEffect, useEffectEvent, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { QUIET } from '@/session/error-toasts'
import { isUnreadable } from '@/session/query-helpers'
import { useCustomersListQuery } from '@/session/salon/customers-list.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { formatNumber } from '@/shared/digits'
import { toPaginationMeta } from '@/shared/lib/api/pagination-meta'
import { useLastPage } from '@/shell/lists/use-list-address'
import { useHeaderAction } from '@/shell/page/header-action.store'
import { Loaded } from '@/shell/page/Loaded'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { setCustomersListTourSignal, useTourSignal } from '@/shell/tours/tour-signals'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { SearchInput } from '@/ui/fields/SearchInput'
import { Pagination } from '@/ui/lists/Pagination'
import { useSteadyRows } from '@/ui/lists/use-steady-rows'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { PageContent } from '@/ui/screens/PageContent'
import { CUSTOMER_PATHS } from '../customer-paths'
import { CustomerRows } from './CustomerListCard'
import { CUSTOMER_DIRECTORY_PAGE_SIZE } from './directory-params'
import { EmptyDirectory } from './EmptyDirectory'
import { useDirectoryAddress } from './use-directory-address'

type DirectoryAddress = ReturnType<typeof useDirectoryAddress>

/** Every customer of the salon, ten to a page, found by name or number. */
export function CustomersListPage() {
  const { t } = useTranslation('customers')
  const navigate = useNavigate()
  const canCreate = useHasPermission(PERMISSIONS.CUSTOMER_CREATE)
  const addAction = {
    id: 'customers-create',
    label: t('addCustomer'),
    icon: Plus,
    tourAnchor: TOUR_ANCHORS.customersCreate,
    onClick: () => navigate(CUSTOMER_PATHS.create),
  }
  // The hook has to run on each render, so a user without the right to create passes null rather
  // than skipping the call.
  useHeaderAction(canCreate ? addAction : null)
  return (
    <Container>
      <CustomerDirectory />
    </Container>
  )
}

/** The rows that the address asks for. Those of an earlier page or search don't count. */
function useDirectoryRows(businessId: string, address: DirectoryAddress) {
  const { page, search } = address
  const query = useCustomersListQuery(businessId, {
    page,
    search,
    limit: CUSTOMER_DIRECTORY_PAGE_SIZE,
    meta: QUIET,
  })
  // Placeholder data belongs to the key asked for before. Dropping it also keeps the last-page
  // check from measuring the new page against the old search's page count.
  const answer = query.isPlaceholderData ? undefined : query.data
  // That is no empty directory.
  const isBeyondEnd = useLastPage(address, answer?.meta?.totalPages)
  // Page 7 of a directory with 3 pages has no rows of its own. Without data the list counts as
  // loading, where an empty answer would have brought up the panel for a salon without customers.
  return { ...query, data: isBeyondEnd ? undefined : answer }
}

function CustomerDirectory() {
  const { t } = useTranslation('customers')
  const businessId = useBusinessId()
  const address = useDirectoryAddress()
  const rows = useDirectoryRows(businessId, address)
  const rowsRef = useSteadyRows<HTMLUListElement>(rows.data?.data)
  // Undefined until a current answer with meta is there; the count line and the pager then stay
  // away. The count's paragraph has a fixed height, so the list below doesn't jump when the number
  // arrives.
  const pagination = rows.data?.meta && toPaginationMeta(rows.data.meta)
  const hasError = isUnreadable(rows)
  // The total falls back from the meta to the number of rows on the page, and then to null for
  // "not known yet". Null must stay apart from 0, which would mean an empty salon.
  useTourSignal(setCustomersListTourSignal, {
    businessId,
    totalItems: pagination?.totalItems ?? rows.data?.data.length ?? null,
    isLoading: !rows.data && !hasError,
    hasError,
    hasActiveSearch: address.search !== '',
  })

  return (
    <PageContent className="gap-3 pt-1">
      <SearchBox {...address} />
      <p role="status" className="-mb-1 h-5 px-4 text-caption text-ink-3">
        {pagination && t('directory.resultCount', { count: formatNumber(pagination.totalItems) })}
      </p>
      <Section flush tourAnchor={TOUR_ANCHORS.customersEmpty}>
        <Loaded
          query={rows}
          placeholder={<ListSkeleton rows={6} leading="avatar" />}
          failure={{ title: t('list.errorTitle') }}
        >
          {({ data: customers }) => {
            // The order of these cases matters: an empty answer to a search says nothing about the
            // salon, so the search is checked before the directory is called empty.
            if (customers.length > 0) return <CustomerRows customers={customers} rowsRef={rowsRef} />
            if (address.search) return <NoResults onClear={() => address.setText('')} />
            return <EmptyDirectory title={t('list.emptyTitle')} description={t('list.emptyDescription')} />
          }}
        </Loaded>
      </Section>
      {pagination && pagination.totalItems > 0 && (
        <Pagination {...pagination} className="self-center" startsAtTop onPageChange={address.openPage} />
      )}
    </PageContent>
  )
}

/**
 * The box shows `text`, what the user has typed, while the query and the tour signal go by
 * `search`.
 */
function SearchBox({ text, setText, shouldFocusSearch, forgetFocus }: DirectoryAddress) {
  const { t } = useTranslation('customers')
  const box = useRef<HTMLInputElement>(null)
  // An effect event sees the latest `forgetFocus`, which is a new function on each render. As a
  // plain dependency it would run the effect again and again.
  const takeFocus = useEffectEvent(() => {
    box.current?.focus()
    // Blanks the focus flag in the address once it has been used, so that a reload or a way back
    // doesn't grab the cursor again. A later link with the flag works anew.
    forgetFocus()
  })
  // Runs when the flag changes: true takes the focus, and the change back to false does nothing.
  useEffect(() => {
    if (shouldFocusSearch) takeFocus()
  }, [shouldFocusSearch])
  return <SearchInput ref={box} enterKeyHint="search" value={text} onChange={setText} label={t('search.placeholder')} />
}

function NoResults({ onClear }: { onClear: () => void }) {
  const { t } = useTranslation('customers')
  return (
    <EmptyStatePanel title={t('list.noResults')} description={t('search.noResultsHint')}>
      <Button variant="outline" onClick={onClear}>
        {t('directory.clearSearch')}
      </Button>
    </EmptyStatePanel>
  )
}

/*
 * Lists the ledger's invoices, narrowed by a view and by a search for the customer. The view lives
 * in the address, so a link or a reload keeps it, while the search text is local state and starts
 * empty. Both go to `filterInvoices` in the browser; changing them doesn't change what the query
 * is asked for.
 */
import { Plus } from 'lucide-react'
import { useDeferredValue, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useSearchParams } from 'react-router'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { FormGrid } from '@/ui/fields/FormSection'
import { SearchInput } from '@/ui/fields/SearchInput'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { useLedgerInvoices } from '../data/finance.query'
import { canReadInvoices, useFinancePermissions } from '../data/permissions'
import { FinanceDenied, FinanceLoaded } from '../kit/FinanceStates'
import { InvoiceList } from './InvoiceList'
import { filterInvoices } from './invoice-rules'

export function FinanceInvoicesPage() {
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  const invoices = useLedgerInvoices(canReadInvoices(may))
  const [address, setAddress] = useSearchParams()
  const [text, setText] = useState('')
  // Typing updates the field at once and the filtering may lag behind, so a long list doesn't hold
  // up the keys. Text of spaces alone is trimmed to '' and filters nothing.
  const search = useDeferredValue(text.trim())
  // Without a `view` in the address this is null, which shows as 'all'; choosing 'all' clears the
  // parameter again. `setAddress` replaces the whole query string, so any other parameter in it is
  // dropped.
  const view = address.get('view')
  if (!canReadInvoices(may)) return <FinanceDenied />

  const views = [
    { value: 'all', label: t('overview.allInvoices') },
    { value: 'due', label: t('overview.dueInvoices') },
    { value: 'draft', label: t('status.draft') },
  ]
  return (
    <PageContent className="gap-3">
      {may.invoice && (
        <Button asChild tinted className="md:self-start">
          <Link to="/finance/invoices/create">
            <Plus aria-hidden />
            {t('books.walkIn')}
          </Link>
        </Button>
      )}
      <Section>
        <FormGrid recipe="form-1-2">
          <Field label={t('desk.search.customers')}>
            <SearchInput value={text} onChange={setText} />
          </Field>
          <Field label={t('overview.invoiceFilter')}>
            <SelectDrawer
              title={t('overview.invoiceFilter')}
              searchable={false}
              options={views}
              value={view ?? 'all'}
              onChange={(chosen) => setAddress(chosen === 'all' ? {} : { view: chosen })}
            />
          </Field>
        </FormGrid>
      </Section>
      <Section flush title={t('desk.invoices')}>
        <FinanceLoaded query={invoices} placeholder={<ListSkeleton rows={6} leading="none" badge />}>
          {({ items }) => (
            <InvoiceList items={filterInvoices(items, view, search)} filtered={Boolean(view || search)} />
          )}
        </FinanceLoaded>
      </Section>
    </PageContent>
  )
}

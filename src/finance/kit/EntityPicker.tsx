/*
 * Lets the user search for a customer or a staff member page by page and pick one. The typed text
 * is debounced into `search`, which together with the kind and the page keys the query; its rows
 * become the options of the drawer. The caller owns the picked option and gets null when it is
 * cleared, while the text and the page live here.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { isUnreadable } from '@/session/query-helpers'
import { i18n } from '@/texts'
import { Field } from '@/ui/fields/Field'
import { FormGrid } from '@/ui/fields/FormSection'
import { SearchInput } from '@/ui/fields/SearchInput'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { Pagination } from '@/ui/lists/Pagination'
import { useDebounce } from '@/ui/use-debounce'
import { financeDeskApi } from '../data/desk'
import { useFinanceQuery } from '../data/use-finance-query'
import { FinanceErrorState } from './FinanceStates'

/**
 * The label travels with the id, so a picked entity can be shown without being looked up again.
 */
export interface EntityOption {
  value: string
  label: string
}

/**
 * The keys double as the `kind` prop and as the ends of text keys such as `desk.picker.customers`,
 * so a new kind needs its texts as well.
 */
const SEARCHES = {
  async customers(businessId: string, search: string, page: number) {
    const { data, meta } = await financeDeskApi.customers(businessId, search, page)
    // A missing name or phone is left out together with its separator.
    const options = (data ?? []).map(({ id, name, phone }) => ({
      value: id,
      label: [name, phone].filter(Boolean).join(' · '),
    }))
    return { options, totalPages: meta?.totalPages ?? 1 }
  },
  async personnel(businessId: string, search: string, page: number) {
    const { data, meta } = await financeDeskApi.personnel(businessId, search, page)
    // `||` rather than `??`, so that an empty name falls through to the next one too.
    const options = (data ?? []).map(({ id, member, owner }) => ({
      value: id,
      label: member?.name || owner?.name || i18n.t('finance:desk.unnamedStaff'),
    }))
    return { options, totalPages: meta?.totalPages ?? 1 }
  },
}

interface EntityPickerProps {
  kind: keyof typeof SEARCHES
  value: EntityOption | null
  onChange: (option: EntityOption | null) => void
  disabled?: boolean
}

/** One customer or one member; the service does the searching. */
export function EntityPicker({ kind, value, onChange, disabled = false }: EntityPickerProps) {
  const { t } = useTranslation('finance')
  const [text, setText] = useState('')
  const [page, setPage] = useState(1)
  // Trimmed first, so a space at the end starts no new search.
  const search = useDebounce(text.trim())
  const found = useFinanceQuery(['entity-picker', kind, search, page], (id) => SEARCHES[kind](id, search, page))
  const hasFailed = isUnreadable(found)
  // Without data there is no next page to offer.
  const hasMore = page < (found.data?.totalPages ?? 0)
  const listed = found.data?.options ?? []
  // The picked option may be on another page or outside the current search. It is then put first,
  // because the drawer gets just its id and needs an option to show for it. Someone picked on page
  // 2 thus stays visible on page 1.
  const options = value && !listed.some((option) => option.value === value.value) ? [value, ...listed] : listed
  const label = t(`desk.picker.${kind}`)
  return (
    <div className="flex flex-col gap-3">
      <FormGrid recipe="form-1-2">
        <Field label={t(`desk.search.${kind}`)}>
          <SearchInput
            maxLength={100}
            disabled={disabled}
            value={text}
            onChange={(typed) => {
              // A new text starts at page 1; otherwise page 3 of the old search would be asked of
              // the new one, which may have fewer pages.
              setText(typed)
              setPage(1)
            }}
            // Enter ends the search; it must not send the form around it.
            onKeyDown={(event) => event.key === 'Enter' && event.preventDefault()}
          />
        </Field>
        {hasFailed && <FinanceErrorState onRetry={found.refetch} />}
        <Field label={label}>
          <SelectDrawer
            title={label}
            placeholder={label}
            searchable={false}
            options={options}
            value={value?.value ?? ''}
            onChange={(id) => onChange(options.find((option) => option.value === id) ?? null)}
            onClear={value && !disabled ? () => onChange(null) : undefined}
            disabled={disabled || hasFailed}
            isLoading={found.isPending || search !== text.trim()}
            noResultsText={t('desk.noResults')}
          />
        </Field>
      </FormGrid>
      {(page > 1 || hasMore) && (
        <Pagination
          page={page}
          hasMore={hasMore}
          onPageChange={setPage}
          disabled={disabled}
          previousLabel={t('appointments.prev')}
          nextLabel={t('appointments.next')}
          className="w-full justify-between border-0 p-0"
        />
      )}
    </div>
  )
}

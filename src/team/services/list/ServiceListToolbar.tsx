/*
 * Draws the controls above the price list: a menu for status and sorting, a search field, and a
 * row of category chips. None of them keeps a filter itself. The current filters come in as props,
 * and each choice goes out as a partial change through onChange, while search text has its own
 * callback because it is passed on as typed.
 */
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '@/ui/Button'
import { SearchInput } from '@/ui/fields/SearchInput'
import { FilterMenu } from '@/ui/filters/FilterMenu'
import {
  listCategoryChips,
  SERVICE_SORT_FIELDS,
  SERVICE_STATUS_FILTERS,
  type ServiceListFilters,
  type ServiceRow,
  type ServiceSortField,
  sortBy,
} from './service-list'

interface FiltersProps {
  filters: ServiceListFilters
  /**
   * Gets only the keys that change, such as { status: 'active' }; the receiver must leave the
   * other filters as they are.
   */
  onChange: (changes: Partial<ServiceListFilters>) => void
}

export function ServiceListToolbar({
  filters,
  onChange,
  onSearch,
}: FiltersProps & { onSearch: (text: string) => void }) {
  const { t } = useTranslation('services')
  return (
    <div className="flex gap-2">
      <FilterMenu
        label={t('list.filterMenuAria')}
        hint={t('list.filterMenuHint')}
        title={t('list.filtersDrawerTitle')}
        description={t('list.filtersDrawerDescription')}
        question={t('list.filterStatusSection')}
        cancelLabel={t('list.filtersCancel')}
        applyLabel={t('list.applyFilters')}
        options={SERVICE_STATUS_FILTERS.map((value) => ({ value, label: t(`list.filters.${value}`) }))}
        value={filters.status}
        onApply={(status) => onChange({ status })}
      >
        <SortButtons filters={filters} onChange={onChange} />
      </FilterMenu>
      <SearchInput value={filters.search} onChange={onSearch} label={t('list.search')} inputClassName="text-ellipsis" />
    </div>
  )
}

function SortButtons({ filters: { sort }, onChange }: FiltersProps) {
  const { t } = useTranslation('services')
  // The current sort goes in because the result depends on it. With name ascending, a press on
  // name gives name descending, and a press on price gives price ascending.
  const handleSort = (field: ServiceSortField) => onChange({ sort: sortBy(field, sort) })
  return (
    <fieldset>
      <legend className="mb-2 font-semibold text-body-2">{t('list.sortHint')}</legend>
      <div className="grid grid-cols-3 gap-2">
        {SERVICE_SORT_FIELDS.map((field) => (
          <Button
            key={field}
            tinted
            variant={field === sort.field ? 'default' : 'outline'}
            aria-pressed={field === sort.field}
            onClick={() => handleSort(field)}
          >
            {t(`table.${field}`)}
            {field === sort.field && <span>{sort.direction === 'asc' ? '↑' : '↓'}</span>}
          </Button>
        ))}
      </div>
    </fieldset>
  )
}

/**
 * Pass the rows before filtering. From filtered rows the chips of the other categories would
 * vanish once one is chosen, and there would be no way to switch.
 */
export function ServiceCategoryChips({ rows, filters, onChange }: FiltersProps & { rows: readonly ServiceRow[] }) {
  const { t } = useTranslation('services')
  // The first chip stands for all categories and carries the same id as the unfiltered state, so
  // it is pressed when no category is chosen and needs no case of its own.
  const chips = listCategoryChips(rows)
  // The list is empty when the rows fall into fewer than two categories, and then no empty
  // fieldset is left in the layout.
  if (chips.length === 0) return null
  return (
    <fieldset
      aria-label={t('fields.category')}
      className="-mx-3 -my-1 flex min-w-0 gap-2 overflow-x-auto px-3 py-1 [scrollbar-width:none] md:mx-0 md:flex-wrap md:px-0"
    >
      {chips.map(({ id, label }) => (
        <button
          key={id}
          type="button"
          aria-pressed={id === filters.category}
          onClick={() => onChange({ category: id })}
          className={joinClassNames(
            'press-area h-9 shrink-0 rounded-full border px-4 font-semibold text-caption transition-colors duration-120 focus-ring',
            id === filters.category
              ? 'border-accent bg-accent text-white'
              : 'border-line bg-surface text-ink-2 hover:bg-sunken active:bg-sunken',
          )}
        >
          {label}
        </button>
      ))}
    </fieldset>
  )
}

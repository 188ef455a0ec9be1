import { Search, SlidersHorizontal } from 'lucide-react'
import { useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '@/ui/Button'
import { FilterGroup, FilterOption } from '@/ui/fields/FilterOptions'
import { Input } from '@/ui/fields/Input'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import {
  listCategoryChips,
  SERVICE_SORT_FIELDS,
  SERVICE_STATUS_FILTERS,
  type ServiceListFilters,
  type ServiceRow,
  sortBy,
} from './service-list'

interface FiltersProps {
  filters: ServiceListFilters
  onChange: (changes: Partial<ServiceListFilters>) => void
}

export function ServiceListToolbar({ filters, onChange }: FiltersProps) {
  const { t } = useTranslation('services')
  return (
    <div className="flex gap-2">
      <FilterMenu filters={filters} onChange={onChange} />
      <Input
        type="search"
        value={filters.search}
        onChange={(event) => onChange({ search: event.target.value })}
        placeholder={t('list.search')}
        aria-label={t('list.search')}
        prependIcon={<Search aria-hidden />}
        inputClassName="text-ellipsis"
      />
    </div>
  )
}

/** The status waits for "apply"; the order changes at once. */
function FilterMenu({ filters, onChange }: FiltersProps) {
  const { t } = useTranslation('services')
  const radioName = useId()
  const [isOpen, setIsOpen] = useState(false)
  const [status, setStatus] = useState(filters.status)

  function open() {
    setStatus(filters.status)
    setIsOpen(true)
  }

  function apply() {
    onChange({ status })
    setIsOpen(false)
  }

  return (
    <>
      <Button
        icon
        variant="outline"
        className="size-12"
        aria-label={t('list.filterMenuAria')}
        title={`${t('list.filterMenuHint')} (${t(`list.filters.${filters.status}`)})`}
        onClick={open}
      >
        <SlidersHorizontal aria-hidden />
        {filters.status !== 'all' && <span className="absolute end-2 top-2 size-2 rounded-full bg-accent" />}
      </Button>
      <ResponsiveDrawer
        open={isOpen}
        onOpenChange={setIsOpen}
        title={t('list.filtersDrawerTitle')}
        description={t('list.filtersDrawerDescription')}
        footer={
          <div className="grid w-full grid-cols-2 gap-2">
            <Button variant="outline" onClick={() => setIsOpen(false)}>
              {t('list.filtersCancel')}
            </Button>
            <Button onClick={apply}>{t('list.applyFilters')}</Button>
          </div>
        }
      >
        <div className="flex flex-col gap-5">
          <FilterGroup title={t('list.filterStatusSection')}>
            {SERVICE_STATUS_FILTERS.map((option) => (
              <FilterOption
                key={option}
                type="radio"
                name={radioName}
                label={t(`list.filters.${option}`)}
                isChosen={option === status}
                onChange={() => setStatus(option)}
              />
            ))}
          </FilterGroup>
          <SortButtons filters={filters} onChange={onChange} />
        </div>
      </ResponsiveDrawer>
    </>
  )
}

function SortButtons({ filters: { sort }, onChange }: FiltersProps) {
  const { t } = useTranslation('services')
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
            onClick={() => onChange({ sort: sortBy(field, sort) })}
          >
            {t(`table.${field}`)}
            {field === sort.field && <span>{sort.direction === 'asc' ? '↑' : '↓'}</span>}
          </Button>
        ))}
      </div>
    </fieldset>
  )
}

export function ServiceCategoryChips({ rows, filters, onChange }: FiltersProps & { rows: readonly ServiceRow[] }) {
  const { t } = useTranslation('services')
  const chips = listCategoryChips(rows)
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

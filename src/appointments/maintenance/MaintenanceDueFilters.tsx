import { Check, SlidersHorizontal } from 'lucide-react'
import { type ReactNode, useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'

export interface MaintenanceDueFilter {
  /** Empty for every follow-up. */
  serviceId: string
  includeBooked: boolean
}

type FilterOptions = readonly { id: string; label: string }[]

interface MaintenanceDueFiltersProps extends MaintenanceDueFilter {
  /** The follow-ups that the salon offers, "all of them" first. */
  options: FilterOptions
  onApply: (filter: MaintenanceDueFilter) => void
}

export function MaintenanceDueFilters({ serviceId, includeBooked, options, onApply }: MaintenanceDueFiltersProps) {
  const { t } = useTranslation('appointments')
  const [isOpen, setIsOpen] = useState(false)
  const [pending, setPending] = useState<MaintenanceDueFilter>({ serviceId, includeBooked })
  const isActive = serviceId !== '' || includeBooked
  const serviceLabel = options.find(({ id }) => id === serviceId)?.label ?? t('maintenance.due.allServices')

  const open = () => {
    setPending({ serviceId, includeBooked })
    setIsOpen(true)
  }
  const apply = () => {
    onApply(pending)
    setIsOpen(false)
  }
  return (
    <>
      <Section
        flush
        icon={<SlidersHorizontal aria-hidden />}
        title={t('maintenance.due.filtersTitle')}
        action={
          <Button
            variant="outline"
            size="sm"
            aria-label={t('maintenance.due.filterMenuAria')}
            title={`${t('maintenance.due.filterMenuHint')} (${serviceLabel})`}
            onClick={open}
          >
            {t('maintenance.due.filtersButton')}
            {isActive && <span data-slot="filter-dot" className="size-2 rounded-full bg-accent" />}
          </Button>
        }
      >
        {isActive && (
          <p className="px-3.75 py-2.5 text-caption text-ink-2">
            {[serviceLabel, ...(includeBooked ? [t('maintenance.due.includeBooked')] : [])].join(' · ')}
          </p>
        )}
      </Section>
      <FilterDrawer
        open={isOpen}
        onOpenChange={setIsOpen}
        options={options}
        filter={pending}
        onFilterChange={setPending}
        onApply={apply}
      />
    </>
  )
}

interface FilterDrawerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  options: FilterOptions
  filter: MaintenanceDueFilter
  onFilterChange: (filter: MaintenanceDueFilter) => void
  onApply: () => void
}

function FilterDrawer({ options, filter, onFilterChange, onApply, ...drawer }: FilterDrawerProps) {
  const { t } = useTranslation(['appointments', 'common'])
  const radioName = useId()
  return (
    <ResponsiveDrawer
      {...drawer}
      title={t('maintenance.due.filtersDrawerTitle')}
      description={t('maintenance.due.filtersDrawerDescription')}
      footer={
        <div className="grid w-full grid-cols-2 gap-2">
          <Button variant="outline" onClick={() => drawer.onOpenChange(false)}>
            {t('common:cancel')}
          </Button>
          <Button onClick={onApply}>{t('maintenance.due.applyFilters')}</Button>
        </div>
      }
    >
      <div className="flex flex-col gap-5">
        <FilterGroup title={t('maintenance.due.serviceFilter')}>
          {options.map(({ id, label }) => (
            <FilterOption
              key={id}
              type="radio"
              name={radioName}
              label={label}
              isChosen={filter.serviceId === id}
              onChange={() => onFilterChange({ ...filter, serviceId: id })}
            />
          ))}
        </FilterGroup>
        <FilterGroup title={t('maintenance.due.bookingFilter')}>
          <FilterOption
            type="checkbox"
            label={t('maintenance.due.includeBooked')}
            isChosen={filter.includeBooked}
            onChange={() => onFilterChange({ ...filter, includeBooked: !filter.includeBooked })}
          />
        </FilterGroup>
      </div>
    </ResponsiveDrawer>
  )
}

function FilterGroup({ title, children }: { title: string; children: ReactNode }) {
  return (
    <fieldset className="flex flex-col">
      <legend className="mb-2 font-semibold text-body-2">{title}</legend>
      <div className="divide-y divide-hairline overflow-hidden rounded-control border border-line">{children}</div>
    </fieldset>
  )
}

interface FilterOptionProps {
  type: 'radio' | 'checkbox'
  name?: string
  label: string
  isChosen: boolean
  onChange: () => void
}

function FilterOption({ type, name, label, isChosen, onChange }: FilterOptionProps) {
  return (
    <label
      className={joinClassNames(
        'relative flex min-h-12 cursor-pointer items-center gap-3 px-3.75 py-2.5 text-body-2 transition-colors duration-120',
        'hover:bg-canvas has-focus-visible:outline-2 has-focus-visible:outline-accent has-focus-visible:-outline-offset-2 active:bg-sunken',
        isChosen && 'font-semibold text-accent-pressed',
      )}
    >
      <input
        type={type}
        name={name}
        checked={isChosen}
        onChange={onChange}
        className="pointer-events-none absolute inset-0 opacity-0"
      />
      <span className="min-w-0 flex-1 wrap-anywhere">{label}</span>
      {isChosen && <Check aria-hidden className="size-5 shrink-0 text-accent" strokeWidth={1.75} />}
    </label>
  )
}

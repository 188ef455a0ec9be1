import { SlidersHorizontal } from 'lucide-react'
import { useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { FilterGroup, FilterOption } from '@/ui/fields/FilterOptions'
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
          <p className="px-card py-2.5 text-caption text-ink-2">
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

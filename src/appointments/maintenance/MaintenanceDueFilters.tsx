/*
 * Lets the user narrow the list of due follow-ups by service and by whether booked ones are
 * included. Choices are collected in a local draft, pending, and reach the parent through onApply
 * only when the card is applied. The applied filter stays in the props, and the summary and button
 * hint are built from those, so they don't change while the user is still choosing.
 */
import { useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { FilterCard } from '@/ui/filters/FilterCard'
import { FilterGroup, FilterOption } from '@/ui/filters/FilterOptions'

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
  const { t } = useTranslation(['appointments', 'common'])
  // Ties the service radios into one group without clashing with another copy of these filters on
  // the page.
  const radioName = useId()
  // The initial value is read on the first render only, so later prop changes don't reach the
  // draft. That is why onOpen copies the props in again, which also throws away choices that were
  // left without applying.
  const [pending, setPending] = useState<MaintenanceDueFilter>({ serviceId, includeBooked })
  const isActive = serviceId !== '' || includeBooked
  // A service id that is not among the options is labelled as "all services", although the filter
  // itself keeps the id.
  const serviceLabel = options.find(({ id }) => id === serviceId)?.label ?? t('maintenance.due.allServices')

  // With booked ones included the service's label and the booking text are joined by a dot;
  // otherwise the label stands alone.
  const summary = [serviceLabel, ...(includeBooked ? [t('maintenance.due.includeBooked')] : [])].join(' · ')
  return (
    <FilterCard
      texts={{
        title: t('maintenance.due.filtersTitle'),
        button: t('maintenance.due.filtersButton'),
        buttonName: t('maintenance.due.filterMenuAria'),
        buttonHint: `${t('maintenance.due.filterMenuHint')} (${serviceLabel})`,
        sheetTitle: t('maintenance.due.filtersDrawerTitle'),
        sheetDescription: t('maintenance.due.filtersDrawerDescription'),
        apply: t('maintenance.due.applyFilters'),
        cancel: t('common:cancel'),
      }}
      summary={isActive ? summary : null}
      onOpen={() => setPending({ serviceId, includeBooked })}
      onApply={() => onApply(pending)}
    >
      <FilterGroup title={t('maintenance.due.serviceFilter')}>
        {options.map(({ id, label }) => (
          <FilterOption
            key={id}
            type="radio"
            name={radioName}
            label={label}
            isChosen={pending.serviceId === id}
            onChange={() => setPending({ ...pending, serviceId: id })}
          />
        ))}
      </FilterGroup>
      <FilterGroup title={t('maintenance.due.bookingFilter')}>
        <FilterOption
          type="checkbox"
          label={t('maintenance.due.includeBooked')}
          isChosen={pending.includeBooked}
          onChange={() => setPending({ ...pending, includeBooked: !pending.includeBooked })}
        />
      </FilterGroup>
    </FilterCard>
  )
}

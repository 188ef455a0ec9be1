/*
 * Filters a report by kind of service and, in the services variant, also by grouping and by single
 * services. The applied filters come in as props and are first cut down to what the variant
 * offers; from them come the summary note, the dot on the button and the drawer's working copy.
 * The choices inside write to that store, and `settleGrouping` keeps grouping and kind in
 * agreement, both when the kind changes and on apply.
 */
import { useCallback, useId } from 'react'
import { useTranslation } from 'react-i18next'
import { type StoreApi, useStore } from 'zustand'
import { toPersianDigits } from '@/shared/digits'
import { ReportServiceGrouping, ServiceKindFilter } from '@/shared/lib/api/openapi/enumerations'
import { FilterGroup, FilterOption } from '@/ui/filters/FilterOptions'
import type { AnalyticsFilters } from '../question/use-report-filters'
import { FilterChecklist, toggleId } from './FilterChecklist'
import { FilterDrawer } from './FilterDrawer'
import { useServiceFilterOptions } from './filter-options.query'
import { ReportFilterBar } from './ReportFilterBar'

/**
 * Also what the clear button puts into the store. The empty array is shared, which works because
 * `toggleId` builds a new array and leaves the old one alone.
 */
const NO_FILTERS: AnalyticsFilters = { serviceKind: 'all', groupBy: 'service', serviceIds: [] }

/**
 * Must agree with `NO_FILTERS`: if a default changes in one and not the other, cleared filters
 * would still count as narrowed.
 */
const isNarrowed = ({ serviceKind, groupBy, serviceIds }: AnalyticsFilters) =>
  serviceKind !== 'all' || groupBy !== 'service' || serviceIds.length > 0

/** Only follow-ups have a parent to be grouped under. */
const settleGrouping = (filters: AnalyticsFilters): AnalyticsFilters =>
  filters.serviceKind === 'maintenance' ? filters : { ...filters, groupBy: 'service' }

interface ServiceKindFilterDrawerProps extends AnalyticsFilters {
  businessId: string
  /** The income is narrowed by the kind alone. */
  variant: 'income' | 'services'
  onApply: (filters: AnalyticsFilters) => void
}

export function ServiceKindFilterDrawer({ businessId, variant, onApply, ...given }: ServiceKindFilterDrawerProps) {
  const { t } = useTranslation('reports')
  const hasServices = variant === 'services'
  // The income variant offers neither grouping nor services, so both are set to their defaults
  // here. Otherwise the dot and the note would tell of filters that its drawer cannot show. Its
  // `onApply` therefore receives those defaults as well.
  const applied = hasServices ? given : { ...NO_FILTERS, serviceKind: given.serviceKind }
  // Parts that do not hold are false and are filtered out before joining. Follow-ups with two
  // services ticked give three parts; all kinds with two ticked give the kind and the count.
  const summary = [
    t(`serviceKind.${applied.serviceKind}`),
    hasServices && applied.serviceKind === 'maintenance' && t(`groupBy.${applied.groupBy}`),
    applied.serviceIds.length > 0 &&
      t('filters.servicesSelected', { count: toPersianDigits(applied.serviceIds.length) }),
  ]
  return (
    <ReportFilterBar note={isNarrowed(applied) ? summary.filter(Boolean).join(' · ') : undefined}>
      <FilterDrawer
        label={
          <>
            {t('filters.button')}
            {isNarrowed(applied) && <span data-slot="filter-dot" className="size-2 rounded-full bg-accent" />}
          </>
        }
        description={t(`filters.${variant}DrawerDescription`)}
        applied={applied}
        cleared={NO_FILTERS}
        isNarrowed={isNarrowed}
        onApply={(filters) => onApply(settleGrouping(filters))}
      >
        {(working) => (
          <>
            <KindChoices working={working} hasGrouping={hasServices} />
            {hasServices && <ServiceChoices working={working} businessId={businessId} />}
          </>
        )}
      </FilterDrawer>
    </ReportFilterBar>
  )
}

interface ChoicesProps {
  working: StoreApi<AnalyticsFilters>
}

function KindChoices({ working, hasGrouping }: ChoicesProps & { hasGrouping: boolean }) {
  const { t } = useTranslation('reports')
  // Radio buttons with the same name exclude each other, so the id keeps this drawer's groups
  // apart from others on the page, and the suffixes keep kind and grouping apart.
  const name = useId()
  // Kind and grouping are selected one by one, so ticking a service does not make this component
  // redraw through the store. Leaving follow-ups resets the grouping at once, and coming back
  // starts again from grouping by service.
  const chosenKind = useStore(working, ({ serviceKind }) => serviceKind)
  const chosenGrouping = useStore(working, ({ groupBy }) => groupBy)
  return (
    <>
      <FilterGroup title={t('serviceKind.section')}>
        {Object.values(ServiceKindFilter).map((serviceKind) => (
          <FilterOption
            key={serviceKind}
            type="radio"
            name={`${name}-kind`}
            label={t(`serviceKind.${serviceKind}`)}
            isChosen={chosenKind === serviceKind}
            onChange={() => working.setState((old) => settleGrouping({ ...old, serviceKind }))}
          />
        ))}
      </FilterGroup>
      {hasGrouping && chosenKind === 'maintenance' && (
        <FilterGroup title={t('groupBy.section')} hint={t('groupBy.hint')}>
          {Object.values(ReportServiceGrouping).map((groupBy) => (
            <FilterOption
              key={groupBy}
              type="radio"
              name={`${name}-grouping`}
              label={t(`groupBy.${groupBy}`)}
              isChosen={chosenGrouping === groupBy}
              onChange={() => working.setState({ groupBy })}
            />
          ))}
        </FilterGroup>
      )}
    </>
  )
}

function ServiceChoices({ working, businessId }: ChoicesProps & { businessId: string }) {
  const { t } = useTranslation('reports')
  const services = useServiceFilterOptions(businessId)
  const ids = useStore(working, ({ serviceIds }) => serviceIds)
  // Only `serviceIds` is returned and the store merges it, so kind and grouping stay as they are.
  const toggle = useCallback(
    (id: string) => working.setState((old) => ({ serviceIds: toggleId(old.serviceIds, id) })),
    [working],
  )
  return (
    <FilterGroup title={t('filters.serviceSection')} hint={t('filters.servicesServiceClientNote')}>
      <FilterChecklist options={services} emptyMessage={t('filters.noServices')} ids={ids} onToggle={toggle} />
    </FilterGroup>
  )
}

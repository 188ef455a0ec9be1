import { useCallback, useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import { ReportServiceGrouping, ServiceKindFilter } from '@/shared/lib/api/openapi/enumerations'
import { FilterGroup, FilterOption } from '@/ui/fields/FilterOptions'
import type { AnalyticsFilters } from '../question/use-report-filters'
import { FilterButton, FilterChecklist, FilterDrawer, toggleId } from './FilterDrawer'
import { useServiceFilterOptions } from './filter-options.query'
import { ReportFilterBar } from './ReportFilterBar'
import { useWorkingCopy } from './use-working-copy'

const NO_FILTERS: AnalyticsFilters = { serviceKind: 'all', groupBy: 'service', serviceIds: [] }

const isNarrowed = ({ serviceKind, groupBy, serviceIds }: AnalyticsFilters) =>
  serviceKind !== 'all' || groupBy !== 'service' || serviceIds.length > 0

interface ServiceKindFilterDrawerProps extends AnalyticsFilters {
  businessId: string
  /** The income is narrowed by the kind alone. */
  variant: 'income' | 'services'
  onApply: (filters: AnalyticsFilters) => void
}

export function ServiceKindFilterDrawer({ businessId, variant, onApply, ...given }: ServiceKindFilterDrawerProps) {
  const { t } = useTranslation('reports')
  const name = useId()
  const hasServices = variant === 'services'
  const applied = hasServices ? given : { ...NO_FILTERS, serviceKind: given.serviceKind }
  const [isOpen, setIsOpen] = useState(false)
  const [working, setWorking] = useWorkingCopy(isOpen, applied)
  const toggle = useCallback(
    (id: string) => setWorking((old) => ({ ...old, serviceIds: toggleId(old.serviceIds, id) })),
    [setWorking],
  )
  const services = useServiceFilterOptions(businessId, hasServices && isOpen)
  const isGrouped = ({ serviceKind }: AnalyticsFilters) => hasServices && serviceKind === 'maintenance'
  const settle = (filters: AnalyticsFilters): AnalyticsFilters =>
    isGrouped(filters) ? filters : { ...filters, groupBy: 'service' }
  const summary = [
    t(`serviceKind.${applied.serviceKind}`),
    isGrouped(applied) && t(`groupBy.${applied.groupBy}`),
    applied.serviceIds.length > 0 &&
      t('filters.servicesSelected', { count: toPersianDigits(applied.serviceIds.length) }),
  ]
  return (
    <>
      <ReportFilterBar note={isNarrowed(applied) ? summary.filter(Boolean).join(' · ') : undefined}>
        <FilterButton onClick={() => setIsOpen(true)}>
          {t('filters.button')}
          {isNarrowed(applied) && <span data-slot="filter-dot" className="size-2 rounded-full bg-accent" />}
        </FilterButton>
      </ReportFilterBar>
      <FilterDrawer
        open={isOpen}
        onOpenChange={setIsOpen}
        description={t(`filters.${variant}DrawerDescription`)}
        canClear={isNarrowed(working)}
        onClear={() => setWorking(NO_FILTERS)}
        onApply={() => onApply(settle(working))}
      >
        <FilterGroup title={t('serviceKind.section')}>
          {Object.values(ServiceKindFilter).map((serviceKind) => (
            <FilterOption
              key={serviceKind}
              type="radio"
              name={`${name}-kind`}
              label={t(`serviceKind.${serviceKind}`)}
              isChosen={working.serviceKind === serviceKind}
              onChange={() => setWorking(settle({ ...working, serviceKind }))}
            />
          ))}
        </FilterGroup>
        {isGrouped(working) && (
          <FilterGroup title={t('groupBy.section')} hint={t('groupBy.hint')}>
            {Object.values(ReportServiceGrouping).map((groupBy) => (
              <FilterOption
                key={groupBy}
                type="radio"
                name={`${name}-grouping`}
                label={t(`groupBy.${groupBy}`)}
                isChosen={working.groupBy === groupBy}
                onChange={() => setWorking({ ...working, groupBy })}
              />
            ))}
          </FilterGroup>
        )}
        {hasServices && (
          <FilterGroup title={t('filters.serviceSection')} hint={t('filters.servicesServiceClientNote')}>
            <FilterChecklist
              options={services}
              emptyMessage={t('filters.noServices')}
              ids={working.serviceIds}
              onToggle={toggle}
            />
          </FilterGroup>
        )}
      </FilterDrawer>
    </>
  )
}

/*
 * Builds a filter drawer around one list of ids that can be ticked, and two ready forms of it, for
 * personnel and for services. The applied ids come in as `selectedIds` and show as a count on the
 * button. Ticks go to the store that `FilterDrawer` makes, and `onChange` hears of them once, on
 * apply.
 */
import { useCallback } from 'react'
import { useTranslation } from 'react-i18next'
import { type StoreApi, useStore } from 'zustand'
import { FilterGroup } from '@/ui/filters/FilterOptions'
import { FilterChecklist, toggleId } from './FilterChecklist'
import { FilterDrawer } from './FilterDrawer'
import { type FilterOptions, useServiceFilterOptions } from './filter-options.query'

interface SelectionProps {
  selectedIds: string[]
  onChange: (ids: string[]) => void
  disabled?: boolean
}

interface ReportMultiSelectDrawerProps extends SelectionProps {
  buttonLabel: string
  drawerDescription: string
  sectionTitle: string
  emptyMessage: string
  clientNote?: string
  options: FilterOptions
}

/**
 * The ids are wrapped in an object because the store merges its updates key by key; a bare array
 * would not fit that.
 */
interface Choice {
  ids: string[]
}

export function ReportMultiSelectDrawer(props: ReportMultiSelectDrawerProps) {
  const { selectedIds, buttonLabel } = props
  return (
    <FilterDrawer<Choice>
      label={selectedIds.length > 0 ? `${buttonLabel} (${selectedIds.length})` : buttonLabel}
      disabled={props.disabled}
      description={props.drawerDescription}
      applied={{ ids: selectedIds }}
      cleared={{ ids: [] }}
      isNarrowed={({ ids }) => ids.length > 0}
      onApply={({ ids }) => props.onChange(ids)}
    >
      {(working) => <Choices {...props} working={working} />}
    </FilterDrawer>
  )
}

function Choices({ working, clientNote, ...props }: ReportMultiSelectDrawerProps & { working: StoreApi<Choice> }) {
  const { ids } = useStore(working)
  // Works from the store's latest ids, so quick ticks do not lose each other: with a and b ticked,
  // toggling a leaves b. The callback stays the same while the store does, which spares the
  // memoised rows a redraw.
  const toggle = useCallback((id: string) => working.setState((old) => ({ ids: toggleId(old.ids, id) })), [working])
  // The note counts ticked and applied ids together, so it stays when someone unticks the last
  // applied choice but has not applied that yet.
  return (
    <>
      <FilterGroup title={props.sectionTitle}>
        <FilterChecklist options={props.options} emptyMessage={props.emptyMessage} ids={ids} onToggle={toggle} />
      </FilterGroup>
      {clientNote && ids.length + props.selectedIds.length > 0 && (
        <p className="text-caption text-ink-3">{clientNote}</p>
      )}
    </>
  )
}

export function PersonnelFilterDrawer(props: SelectionProps & { options: FilterOptions }) {
  const { t } = useTranslation('reports')
  return (
    <ReportMultiSelectDrawer
      {...props}
      buttonLabel={t('filters.personnel')}
      drawerDescription={t('filters.personnelDrawerDescription')}
      sectionTitle={t('filters.personnelSection')}
      emptyMessage={t('filters.noPersonnel')}
    />
  )
}

/**
 * Loads its own options, unlike the personnel form, and asks for none while it is disabled.
 */
export function ServiceFilterDrawer({ businessId, ...props }: SelectionProps & { businessId: string }) {
  const { t } = useTranslation('reports')
  return (
    <ReportMultiSelectDrawer
      {...props}
      options={useServiceFilterOptions(businessId, !props.disabled)}
      buttonLabel={t('filters.service')}
      drawerDescription={t('filters.serviceDrawerDescription')}
      sectionTitle={t('filters.serviceSection')}
      emptyMessage={t('filters.noServices')}
    />
  )
}

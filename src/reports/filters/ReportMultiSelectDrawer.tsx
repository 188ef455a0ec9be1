import { useCallback, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { FilterGroup } from '@/ui/fields/FilterOptions'
import { FilterButton, FilterChecklist, FilterDrawer, toggleId } from './FilterDrawer'
import { type FilterOptions, useServiceFilterOptions } from './filter-options.query'
import { useWorkingCopy } from './use-working-copy'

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

export function ReportMultiSelectDrawer(props: ReportMultiSelectDrawerProps) {
  const { selectedIds, clientNote } = props
  const [isOpen, setIsOpen] = useState(false)
  const [ids, setIds] = useWorkingCopy(isOpen, selectedIds)
  const toggle = useCallback((id: string) => setIds((ticked) => toggleId(ticked, id)), [setIds])
  return (
    <>
      <FilterButton disabled={props.disabled} onClick={() => setIsOpen(true)}>
        {selectedIds.length > 0 ? `${props.buttonLabel} (${selectedIds.length})` : props.buttonLabel}
      </FilterButton>
      <FilterDrawer
        open={isOpen}
        onOpenChange={setIsOpen}
        description={props.drawerDescription}
        canClear={ids.length > 0}
        onClear={() => setIds([])}
        onApply={() => props.onChange(ids)}
      >
        <FilterGroup title={props.sectionTitle}>
          <FilterChecklist options={props.options} emptyMessage={props.emptyMessage} ids={ids} onToggle={toggle} />
        </FilterGroup>
        {clientNote && ids.length + selectedIds.length > 0 && <p className="text-caption text-ink-3">{clientNote}</p>}
      </FilterDrawer>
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

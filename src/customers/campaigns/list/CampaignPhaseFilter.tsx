/*
 * Lets the user pick one campaign phase, or all of them, in a card whose choice takes effect only
 * when applied. The applied phase belongs to the parent; a draft of it lives here while options
 * are being tried. Opening copies the applied phase into the draft, and applying hands the draft
 * back through `onApply`.
 */
import { useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { SmsCampaignPhase } from '@/shared/lib/api/openapi/enumerations'
import { FilterCard } from '@/ui/filters/FilterCard'
import { FilterGroup, FilterOption } from '@/ui/filters/FilterOptions'
import { CAMPAIGN_PHASES } from '../record/campaign-status'

interface CampaignPhaseFilterProps {
  /** Null for every phase. */
  applied: SmsCampaignPhase | null
  disabled: boolean
  onApply: (phase: SmsCampaignPhase | null) => void
}

export function CampaignPhaseFilter({ applied, disabled, onApply }: CampaignPhaseFilterProps) {
  const { t } = useTranslation(['smsCampaigns', 'common'])
  // Radios with the same name form one group in the browser, so a generated name keeps this group
  // apart from others on the page.
  const radioName = useId()
  // The initial value counts only for the first render. `onOpen` sets it again, so a choice that
  // was abandoned earlier doesn't reappear as if it were applied.
  const [drafted, setDrafted] = useState(applied)
  const labelOf = (phase: SmsCampaignPhase | null) => t(phase ? `list.phase.${phase}` : 'list.filterAll')
  return (
    <FilterCard
      texts={{
        title: t('list.filtersTitle'),
        button: t('list.filtersButton'),
        buttonName: t('list.filterMenuAria'),
        buttonHint: `${t('list.filterMenuHint')} (${labelOf(applied)})`,
        sheetTitle: t('list.filtersDrawerTitle'),
        sheetDescription: t('list.filtersDrawerDescription'),
        apply: t('list.applyFilters'),
        cancel: t('common:actions.cancel'),
      }}
      summary={applied && labelOf(applied)}
      disabled={disabled}
      onOpen={() => setDrafted(applied)}
      onApply={() => onApply(drafted)}
    >
      <FilterGroup title={t('list.filterStatusSection')}>
        {[null, ...CAMPAIGN_PHASES].map((phase) => (
          <FilterOption
            key={phase ?? 'all'}
            type="radio"
            name={radioName}
            label={labelOf(phase)}
            isChosen={phase === drafted}
            onChange={() => setDrafted(phase)}
          />
        ))}
      </FilterGroup>
    </FilterCard>
  )
}

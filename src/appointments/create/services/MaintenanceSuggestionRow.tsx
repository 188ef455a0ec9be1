/*
 * Shows one suggested follow-up as a list item and leaves adding it to the parent. The customer's
 * name comes from the draft store and not from the suggestion, so the row has to stand where the
 * draft's customer is the one the suggestion was made for.
 */
import { Plus } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { MaintenanceSuggestion } from '@/shared/lib/api/openapi/records/services'
import { Button } from '@/ui/Button'
import { useAppointmentDraftStore } from '../appointment-draft.store'

interface MaintenanceSuggestionRowProps {
  suggestion: MaintenanceSuggestion
  onAdd: () => void
}

/** A follow-up that the customer is due for. */
export function MaintenanceSuggestionRow({ suggestion, onAdd }: MaintenanceSuggestionRowProps) {
  const { t } = useTranslation('appointments')
  // Selects the trimmed name instead of the customer, so that other changes to the draft don't
  // render the row again.
  const customerName = useAppointmentDraftStore(({ customer }) => customer?.name.trim())
  // i18next picks the plural form by the option called `count`, so the days have to be passed
  // under that name.
  const { maintenanceServiceName: service, daysSinceBaseline: count } = suggestion
  // `||` and not `??`, since a name of nothing but blanks is trimmed to an empty string and needs
  // the substitute too.
  const name = customerName || t('create.customer.unnamed')
  return (
    <li className="-mx-1.5 flex flex-col gap-1 rounded-control bg-sunken p-3">
      <div className="flex items-center gap-2">
        <span className="shrink-0 rounded-full bg-surface px-2 font-semibold text-ink-2 text-small">
          {t('maintenance.suggestionPrefix')}
        </span>
        <p className="min-w-0 flex-1 truncate font-semibold text-body-2 text-ink">{service}</p>
        <Button type="button" variant="outline" size="xs" onClick={onAdd}>
          <Plus aria-hidden />
          {t('maintenance.suggestionsStripAdd')}
        </Button>
      </div>
      <p className="text-caption text-ink-3 wrap-anywhere">
        {toPersianDigits(t('maintenance.suggestionRowMeta', { service, name, count }))}
      </p>
    </li>
  )
}

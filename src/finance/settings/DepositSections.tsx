/*
 * Lets the salon choose how it collects deposits online and what becomes of them after a
 * cancellation. Each section owns a settings group of its own, so its choices are saved, and its
 * failures shown, apart from those of the other. A choice goes from the drawer through a narrowing
 * function to the group, which passes it to the mutation; the drawer shows the group's value, not
 * a state of its own.
 */
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Field } from '@/ui/fields/Field'
import { FormGrid } from '@/ui/fields/FormSection'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { Section } from '@/ui/Section'
import type { FinanceSettings } from '../data/records'
import { FinanceFailureAlert } from '../kit/FinanceNotices'
import { changeCollectionModeMutation, changeDepositPolicyMutation } from './settings.mutations'
import { type DepositPolicy, type PolicyChoice, toCollectionMode, toPolicyChoice } from './settings-values'
import { useSettingsGroup } from './use-settings-group'

/**
 * Needs settings that exist, so the form leaves it out while the salon has none.
 */
export function CollectionModeSection({ settings }: { settings: FinanceSettings }) {
  const { t } = useTranslation('finance')
  // The stored mode and the chosen one both pass through toCollectionMode, so whatever is not
  // 'card_to_card' is shown and sent as 'none'.
  const rule = useSettingsGroup({
    stored: { onlineCollectionMode: toCollectionMode(settings.onlineCollectionMode) },
    mutation: changeCollectionModeMutation(useBusinessId()),
  })
  return (
    <Section title={t('settings.mode')} subtitle={t('settings.modeHint')} className="flex flex-col gap-4">
      <SelectDrawer
        title={t('settings.mode')}
        aria-label={t('settings.mode')}
        searchable={false}
        options={[
          { value: 'none', label: t('settings.modeNone') },
          { value: 'card_to_card', label: t('settings.modeCard') },
        ]}
        value={rule.values.onlineCollectionMode}
        onChange={(chosen) => rule.choose({ onlineCollectionMode: toCollectionMode(chosen) })}
      />
      <FinanceFailureAlert failure={rule.failure} />
    </Section>
  )
}

export function CancellationPolicySection({ settings }: { settings: FinanceSettings }) {
  const { t } = useTranslation('finance')
  // A stored policy outside the two known actions appears here as MANAGER_DECISION, which always
  // has an option in the drawer.
  const policy = useSettingsGroup<DepositPolicy, FinanceSettings | null>({
    stored: {
      onCustomerCancel: toPolicyChoice(settings.onCustomerCancel),
      onSalonCancel: toPolicyChoice(settings.onSalonCancel),
    },
    mutation: changeDepositPolicyMutation(useBusinessId()),
  })
  const bind = (side: keyof DepositPolicy) => ({
    value: policy.values[side],
    // Hands over just the side that was chosen. The mutation lays it over the policy that it reads
    // right before writing, so the other side keeps what is stored by then.
    onChange: (choice: PolicyChoice) => policy.choose({ [side]: choice }),
  })
  return (
    <Section title={t('settings.policy')} subtitle={t('settings.policyHint')} className="flex flex-col gap-4">
      <FormGrid recipe="form-1-2">
        <CancellationPolicySelect label={t('settings.customerCancel')} {...bind('onCustomerCancel')} />
        <CancellationPolicySelect label={t('settings.salonCancel')} {...bind('onSalonCancel')} />
      </FormGrid>
      <FinanceFailureAlert failure={policy.failure} />
    </Section>
  )
}

interface CancellationPolicySelectProps {
  label: string
  value: PolicyChoice
  onChange: (choice: PolicyChoice) => void
}

/**
 * Keeps no state: the value comes from the policy group and a new choice goes back to it through
 * onChange, narrowed to a PolicyChoice first.
 */
function CancellationPolicySelect({ label, value, onChange }: CancellationPolicySelectProps) {
  const { t } = useTranslation('finance')
  return (
    <Field label={label}>
      <SelectDrawer
        title={label}
        searchable={false}
        options={[
          { value: 'KEEP_DEPOSIT', label: t('settings.keep') },
          { value: 'REFUND_DEPOSIT', label: t('settings.refund') },
          { value: 'MANAGER_DECISION', label: t('settings.manager') },
        ]}
        value={value}
        onChange={(chosen) => onChange(toPolicyChoice(chosen))}
      />
    </Field>
  )
}

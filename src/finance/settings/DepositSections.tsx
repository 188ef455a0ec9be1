import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Field } from '@/ui/fields/Field'
import { FormGrid } from '@/ui/fields/FormSection'
import { SelectDrawer } from '@/ui/fields/SelectDrawer'
import { Section } from '@/ui/Section'
import { type CancellationPolicy, updateCancellationPolicy, updateOnlineCollectionMode } from '../books/calls'
import type { FinanceSettings } from '../books/records'
import { FinanceFailureAlert } from '../kit/FinanceNotices'
import { type PolicyChoice, toCollectionMode, toPolicyChoice } from './settings-values'
import { useCoalescedSave } from './use-coalesced-save'

export function CollectionModeSection({ settings }: { settings: FinanceSettings }) {
  const { t } = useTranslation('finance')
  const [mode, setMode] = useState(toCollectionMode(settings.onlineCollectionMode))
  const { save, failure } = useCoalescedSave(updateOnlineCollectionMode, mode)
  const choose = (value: string) => {
    const chosen = toCollectionMode(value)
    setMode(chosen)
    void save(chosen)
  }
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
        value={mode}
        onChange={choose}
      />
      <FinanceFailureAlert failure={failure} />
    </Section>
  )
}

export function CancellationPolicySection({ settings }: { settings: FinanceSettings }) {
  const { t } = useTranslation('finance')
  const [policy, setPolicy] = useState<CancellationPolicy>({
    onCustomerCancel: toPolicyChoice(settings.onCustomerCancel),
    onSalonCancel: toPolicyChoice(settings.onSalonCancel),
  })
  const { save, failure } = useCoalescedSave(updateCancellationPolicy, policy)
  const bind = (side: keyof CancellationPolicy) => ({
    value: policy[side],
    onChange: (choice: PolicyChoice) => {
      const chosen = { ...policy, [side]: choice }
      setPolicy(chosen)
      void save(chosen)
    },
  })
  return (
    <Section title={t('settings.policy')} subtitle={t('settings.policyHint')} className="flex flex-col gap-4">
      <FormGrid recipe="form-1-2">
        <CancellationPolicySelect label={t('settings.customerCancel')} {...bind('onCustomerCancel')} />
        <CancellationPolicySelect label={t('settings.salonCancel')} {...bind('onSalonCancel')} />
      </FormGrid>
      <FinanceFailureAlert failure={failure} />
    </Section>
  )
}

interface CancellationPolicySelectProps {
  label: string
  value: PolicyChoice
  onChange: (choice: PolicyChoice) => void
}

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

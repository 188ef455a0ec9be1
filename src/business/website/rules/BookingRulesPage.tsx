import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBookingSettings } from '@/session/salon/BookingSettingsContext'
import type { BookingSettingsView } from '@/session/salon/booking-settings'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Field } from '@/ui/fields/Field'
import { FormGrid, LabeledGroup } from '@/ui/fields/FormSection'
import { Input } from '@/ui/fields/Input'
import { Switch } from '@/ui/fields/Switch'
import { Section } from '@/ui/Section'
import { BookingPage } from '../page/BookingPage'
import { BookingSettingRow } from '../page/BookingSettingRow'
import { type RulesForm, useBookingRules } from './use-booking-rules'

export function BookingRulesPage() {
  return <BookingPage variant="booking">{(settings) => <BookingRulesForm settings={settings} />}</BookingPage>
}

function BookingRulesForm({ settings }: { settings: BookingSettingsView }) {
  const { t } = useTranslation('booking', { keyPrefix: 'rules' })
  const disabled = !useBookingSettings().canEditSettings
  const form = useBookingRules(settings)
  return (
    <>
      <LabeledGroup label={t('timeLimits')}>
        <Section>
          <FormGrid recipe="form-1-2">
            <LimitField name="minAdvanceHours" form={form} disabled={disabled} />
            <LimitField name="maxAdvanceDays" form={form} disabled={disabled} />
          </FormGrid>
        </Section>
      </LabeledGroup>
      <LabeledGroup label={t('displayOptions')}>
        <Section flush>
          <BookingSettingRow title={t('allowStaff')} description={t('allowStaffHint')}>
            <Switch
              aria-label={t('allowStaff')}
              checked={form.values.allowSelectStaff}
              disabled={disabled}
              loading={form.isRulesSaving}
              onCheckedChange={(isAllowed) => {
                form.change('allowSelectStaff', isAllowed)
                form.scheduleRulesSave()
              }}
            />
          </BookingSettingRow>
        </Section>
      </LabeledGroup>
    </>
  )
}

const LIMITS = {
  minAdvanceHours: { label: 'minAdvance', unit: 'hourUnit', whenEmpty: 0, anchor: TOUR_ANCHORS.bookingMinNotice },
  maxAdvanceDays: { label: 'maxAdvance', unit: 'dayUnit', whenEmpty: 1, anchor: TOUR_ANCHORS.bookingMaxAdvance },
} as const

function LimitField({ name, form, disabled }: { name: keyof typeof LIMITS; form: RulesForm; disabled: boolean }) {
  const { t } = useTranslation('booking', { keyPrefix: 'rules' })
  const { label, unit, whenEmpty, anchor } = LIMITS[name]
  const value = form.values[name]
  const message = form.messages[name]
  // An emptied field shows nothing, or the next digit would be added to the number that it stands for.
  const [typed, setTyped] = useState<string | null>(null)
  return (
    <Field data-tour={anchor} label={t(label)} error={Boolean(message)} caption={message ?? t(`${label}Hint`)}>
      <Input
        type="number"
        inputMode="numeric"
        autoComplete="off"
        postfix={t(unit)}
        value={typed ?? value}
        error={Boolean(message)}
        disabled={disabled}
        loading={form.isRulesSaving && form.focused !== name}
        onFocus={() => form.enterField(name)}
        onChange={({ target }) => {
          setTyped(target.value)
          form.change(name, target.value === '' ? whenEmpty : Number(target.value))
        }}
        onBlur={() => {
          if (!Number.isNaN(value)) setTyped(null)
          form.leaveField()
        }}
      />
    </Field>
  )
}

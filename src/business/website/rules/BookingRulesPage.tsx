/*
 * Shows the booking rules as a form that saves each field on its own. BookingPage hands the
 * settings to RulesForm, which passes them to useRules and gets back one autosave object. The
 * switch and both number fields read their values from that object and write back to it: a number
 * field reports each keystroke with edit and asks for a save on losing the focus, while the switch
 * makes a single choose call. findRuleProblems serves twice, to keep invalid changes out of a save
 * and to word the message under a field.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBookingSettings } from '@/session/salon/BookingSettingsContext'
import type { BookingRulesForm, BookingSettingsView } from '@/session/salon/booking-settings'
import { changeBookingRulesMutation } from '@/session/salon/booking-settings.mutations'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useAutosave } from '@/session/writes/use-autosave'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Field } from '@/ui/fields/Field'
import { FormGrid, LabeledGroup } from '@/ui/fields/FormSection'
import { Input } from '@/ui/fields/Input'
import { Switch } from '@/ui/fields/Switch'
import { Section } from '@/ui/Section'
import { tellSaveFailure } from '../../record/saving'
import { BookingPage } from '../page/BookingPage'
import { BookingSettingRow } from '../page/BookingSettingRow'
import { findRuleProblems } from './booking-rules'

export function BookingRulesPage() {
  return <BookingPage variant="booking">{(settings) => <RulesForm settings={settings} />}</BookingPage>
}

function useRules({ rules }: BookingSettingsView) {
  return useAutosave({
    stored: rules,
    mutation: changeBookingRulesMutation(useBusinessId()),
    // Drops only the changed fields that have a problem, so one bad entry doesn't hold up the
    // rest. With minAdvanceHours at 200 and maxAdvanceDays at 30, both changed, { maxAdvanceDays:
    // 30 } is what remains.
    pickValid: (changes, values) => {
      const problems = findRuleProblems(values)
      return Object.fromEntries(Object.entries(changes).filter(([name]) => !(name in problems)))
    },
    onFailed: tellSaveFailure,
  })
}

/** There is no save button: each rule saves itself once it is set. */
function RulesForm({ settings }: { settings: BookingSettingsView }) {
  const { t } = useTranslation('booking', { keyPrefix: 'rules' })
  const disabled = !useBookingSettings().canEditSettings
  const rules = useRules(settings)
  return (
    <>
      <LabeledGroup label={t('timeLimits')}>
        <Section>
          <FormGrid recipe="form-1-2">
            <LimitField name="minAdvanceHours" rules={rules} disabled={disabled} />
            <LimitField name="maxAdvanceDays" rules={rules} disabled={disabled} />
          </FormGrid>
        </Section>
      </LabeledGroup>
      <LabeledGroup label={t('displayOptions')}>
        <Section flush>
          <BookingSettingRow title={t('allowStaff')} description={t('allowStaffHint')}>
            <Switch
              aria-label={t('allowStaff')}
              checked={rules.values.allowSelectStaff}
              disabled={disabled}
              loading={rules.savingFields.allowSelectStaff}
              onCheckedChange={(allowSelectStaff) => rules.choose({ allowSelectStaff })}
            />
          </BookingSettingRow>
        </Section>
      </LabeledGroup>
    </>
  )
}

/**
 * whenEmpty is the number that an emptied field stands for. 0 and 1 are the lowest values the
 * rules accept, so clearing a field leaves something that can be saved. label is also the stem of
 * the hint's text key: minAdvance leads to minAdvanceHint.
 */
const LIMITS = {
  minAdvanceHours: { label: 'minAdvance', unit: 'hourUnit', whenEmpty: 0, anchor: TOUR_ANCHORS.bookingMinNotice },
  maxAdvanceDays: { label: 'maxAdvance', unit: 'dayUnit', whenEmpty: 1, anchor: TOUR_ANCHORS.bookingMaxAdvance },
} as const

interface LimitFieldProps {
  name: keyof typeof LIMITS
  rules: ReturnType<typeof useRules>
  disabled: boolean
}

function LimitField({ name, rules, disabled }: LimitFieldProps) {
  const { t } = useTranslation('booking', { keyPrefix: 'rules' })
  const { label, unit, whenEmpty, anchor } = LIMITS[name]
  const value = rules.values[name]
  // Emptied, the field shows nothing, or the next digit would be added to the number that it stands for.
  const [typed, setTyped] = useState<string | null>(null)
  // Holds back the loading sign as well as the message while the user is in the field.
  const [hasFocus, setHasFocus] = useState(false)
  // What is half typed is no mistake yet.
  const message = hasFocus ? undefined : findRuleProblems(rules.values)[name]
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
        loading={rules.savingFields[name] && !hasFocus}
        onFocus={() => setHasFocus(true)}
        onChange={({ target }) => {
          // The text is kept beside the number because the two can differ: "07" is edited as 7,
          // yet the input must go on showing "07" while it is being typed.
          setTyped(target.value)
          rules.edit({
            [name]: target.value === '' ? whenEmpty : Number(target.value),
          } satisfies Partial<BookingRulesForm>)
        }}
        onBlur={() => {
          // Dropping the text makes the field show its number again, so an emptied minAdvanceHours
          // turns into 0. NaN has no number to show, so then the text stays.
          if (!Number.isNaN(value)) setTyped(null)
          setHasFocus(false)
          rules.save()
        }}
      />
    </Field>
  )
}

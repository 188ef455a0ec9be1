/*
 * Edits the survey's on/off switch, apology text, sending delay and manager alert, and saves them
 * without a button. useAutosave holds the values on screen and does the writing: the text goes
 * through `type` on each change and `save` on blur, while switches and the delay go through
 * `choose`. Turning the survey on takes a detour through a confirmation, turning it off does not.
 * Failures are handed up through `onFailed`.
 */
import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { useAutosave } from '@/session/writes/use-autosave'
import type { SurveySettings } from '@/shared/lib/api/openapi/records/feedback'
import { Field } from '@/ui/fields/Field'
import { FormSection } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { Textarea } from '@/ui/fields/Textarea'
import { IconInfoRow } from '@/ui/lists/IconInfoRow'
import { Section } from '@/ui/Section'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { changeSurveyMutation } from './feedback-settings.mutations'
import { FEEDBACK_SMS_DELAY_OPTIONS, isApologyTooLong, pickSendable, toSurveyValues } from './survey'

interface SurveyBlockProps {
  settings: SurveySettings
  onFailed: (error: unknown) => void
}

/** Whether and when the survey goes out. There is no button: every change saves itself. */
export function SurveyBlock({ settings, onFailed }: SurveyBlockProps) {
  const { t } = useTranslation('feedback', { keyPrefix: 'settings' })
  // `stored` and the writes are both in the form of survey values. pickSendable is given as the
  // filter for what may be sent, so a new field with a limit needs its rule there and not only in
  // the markup.
  const { values, type, save, choose } = useAutosave({
    stored: toSurveyValues(settings),
    mutation: changeSurveyMutation(useBusinessId()),
    pickValid: pickSendable,
    onFailed,
  })
  // While this is true nothing has been chosen yet. The switch is drawn from `values.isEnabled`,
  // so it stays off until the confirmation, and cancelling has nothing to undo.
  const [isAskingToEnable, setIsAskingToEnable] = useState(false)
  // Only marks the field and swaps its hint for the error; the typed text stays as it is.
  const isTooLong = isApologyTooLong(values)
  // The delay is a number in the settings but a string in the drawer, so it is converted both
  // ways: 30 is shown as "30" and comes back through `Number` as 30.
  return (
    <Section flush>
      <FormSection>
        <SurveySwitch
          name="isEnabled"
          values={values}
          onChange={(isOn) => (isOn ? setIsAskingToEnable(true) : choose({ isEnabled: false }))}
        />
      </FormSection>
      <FormSection>
        <Field
          label={t('fields.apologyMessage')}
          error={isTooLong}
          caption={t(isTooLong ? 'validation.apologyTooLong' : 'fields.apologyMessageHint')}
        >
          <Textarea
            value={values.apologyMessage}
            onChange={({ target }) => type({ apologyMessage: target.value })}
            onBlur={save}
          />
        </Field>
        <Field label={t('fields.smsDelayMinutes')} caption={t('fields.smsDelayMinutesHint')}>
          <SelectDrawer
            title={t('fields.smsDelayMinutes')}
            searchable={false}
            options={FEEDBACK_SMS_DELAY_OPTIONS.map(({ minutes, label }) => ({
              value: String(minutes),
              label: t(`smsDelayOptions.${label}`),
            }))}
            value={String(values.smsDelayMinutes)}
            onChange={(minutes: string) => choose({ smsDelayMinutes: Number(minutes) })}
          />
        </Field>
      </FormSection>
      <FormSection>
        <SurveySwitch
          name="managerAlertSmsEnabled"
          values={values}
          description={t('fields.managerAlertSmsEnabledHint')}
          onChange={(managerAlertSmsEnabled) => choose({ managerAlertSmsEnabled })}
        />
      </FormSection>
      <ConfirmSheet
        open={isAskingToEnable}
        onOpenChange={setIsAskingToEnable}
        variant="default"
        title={t('enableConfirmTitle')}
        description={t('enableConfirmDescription')}
        confirmLabel={t('enableConfirmCta')}
        write={null}
        onConfirm={() => {
          // The write belongs to useAutosave and not to the sheet, which is why the sheet gets
          // `write={null}` and closes at once instead of waiting for the answer.
          choose({ isEnabled: true })
          setIsAskingToEnable(false)
        }}
      />
    </Section>
  )
}

interface SurveySwitchProps {
  /**
   * The name does three jobs: it picks the value, forms the translation key `fields.<name>`, and
   * is looked for among the changes of a running write. Another switch needs all three to agree.
   */
  name: 'isEnabled' | 'managerAlertSmsEnabled'
  values: SurveySettings
  description?: ReactNode
  onChange: (isOn: boolean) => void
}

function SurveySwitch({ name, values, description, onChange }: SurveySwitchProps) {
  const { t } = useTranslation('feedback', { keyPrefix: 'settings' })
  // Busy only with its own change: the press that leaves the text saves that, and must still count here.
  const { isRunning } = usePendingWrites({
    mutationKey: changeSurveyMutation(useBusinessId()).mutationKey,
    // The variables of a survey write are its changes: `{ isEnabled: false }` makes the first
    // switch busy, `{ apologyMessage: … }` neither. `in` throws on undefined, so each write under
    // this key must carry an object.
    predicate: ({ state }) => name in (state.variables as Partial<SurveySettings>),
  })
  return (
    <IconInfoRow
      title={t(`fields.${name}`)}
      description={description}
      action={
        <Switch
          aria-label={t(`fields.${name}`)}
          checked={values[name]}
          loading={isRunning}
          onCheckedChange={onChange}
        />
      }
    />
  )
}

import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useAutosave } from '@/session/writes/use-autosave'
import type { SurveySettings } from '@/shared/lib/api/openapi/records/feedback'
import { Field } from '@/ui/fields/Field'
import { FormSection } from '@/ui/fields/FormSection'
import { SelectDrawer } from '@/ui/fields/SelectDrawer'
import { Switch } from '@/ui/fields/Switch'
import { Textarea } from '@/ui/fields/Textarea'
import { IconInfoRow } from '@/ui/lists/IconInfoRow'
import { Section } from '@/ui/Section'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { changeSurveyMutation } from './feedback-settings.mutations'
import { FEEDBACK_SMS_DELAY_OPTIONS, isApologyTooLong, pickSendable, toSurveyValues } from './survey'

interface SurveyBlockProps {
  settings: SurveySettings
  /** A save of this block or of the other is on its way. */
  isSaving: boolean
  onFailed: (error: unknown) => void
}

/** Whether and when the survey goes out. There is no button: every change saves itself. */
export function SurveyBlock({ settings, isSaving, onFailed }: SurveyBlockProps) {
  const { t } = useTranslation('feedback', { keyPrefix: 'settings' })
  const { values, type, edit, save } = useAutosave({
    stored: toSurveyValues(settings),
    mutation: changeSurveyMutation(useBusinessId()),
    pickValid: pickSendable,
    onFailed,
  })
  const [isAskingToEnable, setIsAskingToEnable] = useState(false)
  /** What is being typed goes along. A switch stays where it was put, also when that could not be saved. */
  const choose = (change: Partial<SurveySettings>) => {
    edit(change)
    save()
  }
  return (
    <Section flush>
      <FormSection>
        <IconInfoRow
          title={t('fields.isEnabled')}
          action={
            <Switch
              aria-label={t('fields.isEnabled')}
              checked={values.isEnabled}
              loading={isSaving}
              onCheckedChange={(isOn) => (isOn ? setIsAskingToEnable(true) : choose({ isEnabled: false }))}
            />
          }
        />
      </FormSection>
      <FormSection>
        <ApologyField value={values.apologyMessage} onType={(apologyMessage) => type({ apologyMessage })} />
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
        <IconInfoRow
          title={t('fields.managerAlertSmsEnabled')}
          description={t('fields.managerAlertSmsEnabledHint')}
          action={
            <Switch
              aria-label={t('fields.managerAlertSmsEnabled')}
              checked={values.managerAlertSmsEnabled}
              loading={isSaving}
              onCheckedChange={(managerAlertSmsEnabled) => choose({ managerAlertSmsEnabled })}
            />
          }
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
          choose({ isEnabled: true })
          setIsAskingToEnable(false)
        }}
      />
    </Section>
  )
}

function ApologyField({ value, onType }: { value: string; onType: (apology: string) => void }) {
  const { t } = useTranslation('feedback', { keyPrefix: 'settings' })
  // The service may trim what it stores: shown at once, the next word would stick to the last.
  const [typed, setTyped] = useState<string | null>(null)
  const isTooLong = isApologyTooLong({ apologyMessage: value })
  return (
    <Field
      label={t('fields.apologyMessage')}
      error={isTooLong}
      caption={t(isTooLong ? 'validation.apologyTooLong' : 'fields.apologyMessageHint')}
    >
      <Textarea
        value={typed ?? value}
        onChange={({ target }) => {
          setTyped(target.value)
          onType(target.value)
        }}
        onBlur={() => setTyped(null)}
      />
    </Field>
  )
}

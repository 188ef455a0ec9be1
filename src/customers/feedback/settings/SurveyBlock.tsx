import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Field } from '@/ui/fields/Field'
import { FormSection } from '@/ui/fields/FormSection'
import { SelectDrawer } from '@/ui/fields/SelectDrawer'
import { Switch } from '@/ui/fields/Switch'
import { Textarea } from '@/ui/fields/Textarea'
import { IconInfoRow } from '@/ui/lists/IconInfoRow'
import { Section } from '@/ui/Section'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { FEEDBACK_SMS_DELAY_OPTIONS, isApologyTooLong } from './survey-autosave'
import type { SurveyForm } from './use-feedback-settings-autosave'

/** Whether and when the survey goes out. There is no button: every change saves itself. */
export function SurveyBlock({ form }: { form: SurveyForm }) {
  const { t } = useTranslation('feedback', { keyPrefix: 'settings' })
  const { values, choose, isSaving } = form
  const [isAskingToEnable, setIsAskingToEnable] = useState(false)
  const isTooLong = isApologyTooLong(values)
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
        <Field
          label={t('fields.apologyMessage')}
          error={isTooLong}
          caption={t(isTooLong ? 'validation.apologyTooLong' : 'fields.apologyMessageHint')}
        >
          <Textarea value={values.apologyMessage} onChange={({ target }) => form.typeApology(target.value)} />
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

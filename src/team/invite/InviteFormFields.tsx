/*
 * Renders the three blocks of the invitation form: contact, assignments and message. The blocks
 * hold no values of their own; they read and write the one form object that the page passes to
 * each of them, so validation and submission stay with the page. A picked contact is written into
 * the same fields that can be typed into.
 */
import { useMemo } from 'react'
import { type UseFormReturn, useWatch } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/shared/digits'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import type { PickedContact } from '@/shell/contacts/contact-picker'
import { Field } from '@/ui/fields/Field'
import { FormGrid, FormSection } from '@/ui/fields/FormSection'
import { MobileNumberField } from '@/ui/fields/MobileNumberField'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { TextareaField } from '@/ui/fields/TextareaField'
import { TextField } from '@/ui/fields/TextField'
import { useFieldBinding } from '@/ui/fields/use-field-binding'
import { InviteContactButton } from './InviteContactButton'
import { INVITE_MESSAGE_LENGTH, type InviteFormValues } from './invite-form'

/**
 * `disabled` covers a whole block. The page sets it while an invitation is pending and for users
 * who may not send one.
 */
interface BlockProps {
  form: UseFormReturn<InviteFormValues>
  disabled: boolean
}

export function InviteContactBlock({ form, disabled }: BlockProps) {
  const { t } = useTranslation('personnel')

  function takeContact(contact: PickedContact) {
    // `setValue` neither validates nor marks a field as changed unless told to. With these options
    // a picked contact is treated like typed input, and an error left from an earlier value is
    // checked anew.
    const checked = { shouldValidate: true, shouldDirty: true }
    form.setValue('phone', contact.phone, checked)
    // A contact without a name fills in the number alone, so a name that was already typed is not
    // wiped out.
    if (contact.name) form.setValue('invitedDisplayName', contact.name, checked)
  }

  return (
    <FormSection
      title={t('inviteWizard.blocks.contact.title')}
      subtitle={t('inviteWizard.blocks.contact.subtitle')}
      action={<InviteContactButton disabled={disabled} onPick={takeContact} />}
    >
      <FormGrid recipe="form-1-2">
        <TextField
          required
          persianDigits
          control={form.control}
          name="invitedDisplayName"
          label={t('inviteWizard.fields.name')}
          placeholder={t('inviteWizard.fields.namePlaceholder')}
          hint={t('inviteWizard.fields.nameHint')}
          autoComplete="name"
          disabled={disabled}
        />
        <MobileNumberField
          control={form.control}
          name="phone"
          label={t('inviteWizard.fields.phone')}
          placeholder={t('inviteWizard.fields.phonePlaceholder')}
          disabled={disabled}
        />
      </FormGrid>
    </FormSection>
  )
}

export function InviteAssignmentsBlock({ form, disabled, services }: BlockProps & { services: readonly Service[] }) {
  const { t } = useTranslation('personnel')
  const { control } = form
  // Bound like the services, though its drawer is fixed as disabled with no options and no value.
  // The binding supplies the field's frame and change handler, and `locationIds` keeps whatever
  // the form holds.
  const locations = useFieldBinding({ control, name: 'locationIds', label: t('inviteWizard.fields.locations') })
  const chosen = useFieldBinding({ control, name: 'serviceIds', label: t('inviteWizard.fields.services') })
  // Subscribes to the field, so the drawer also follows changes made from outside it, such as the
  // page dropping a service that no longer exists.
  const serviceIds = useWatch({ control, name: 'serviceIds' })
  // The form stores ids and the drawer shows names. The list is rebuilt only when `services`
  // changes, not at each keystroke or selection; when it is empty, the drawer is disabled because
  // there is nothing to choose.
  const options = useMemo(() => services.map(({ id, name }) => ({ value: id, label: name })), [services])
  return (
    <FormSection
      title={t('inviteWizard.blocks.assignments.title')}
      subtitle={t('inviteWizard.blocks.assignments.subtitle')}
    >
      <FormGrid recipe="form-1-2">
        {/* A business has no branches to choose from yet. */}
        <Field {...locations.frame}>
          <SelectDrawer
            multiple
            disabled
            options={[]}
            value={[]}
            onChange={locations.input.onChange}
            placeholder={t('inviteWizard.fields.locationsPlaceholder')}
          />
        </Field>
        <Field {...chosen.frame} required>
          <SelectDrawer
            multiple
            ref={chosen.input.ref}
            options={options}
            value={serviceIds}
            onChange={chosen.input.onChange}
            title={t('inviteWizard.fields.services')}
            placeholder={t('inviteWizard.fields.servicesPlaceholder')}
            noResultsText={t('inviteWizard.emptyStates.noServicesFound')}
            disabled={disabled || options.length === 0}
          />
        </Field>
      </FormGrid>
    </FormSection>
  )
}

/**
 * Takes just `control` out of the form, which is enough for both the text field and the counter
 * below it.
 */
export function InviteMessageBlock({ form: { control }, disabled }: BlockProps) {
  const { t } = useTranslation('personnel')
  // Watched for the counter: each change renders this block again with the new length. The field
  // starts from the form's defaults, so `message` must have a string there or `message.length`
  // would throw.
  const message = useWatch({ control, name: 'message' })
  return (
    <FormSection title={t('inviteWizard.blocks.message.title')} subtitle={t('inviteWizard.blocks.message.subtitle')}>
      <TextareaField
        control={control}
        name="message"
        rows={2}
        maxLength={INVITE_MESSAGE_LENGTH}
        label={t('inviteWizard.fields.message')}
        placeholder={t('inviteWizard.fields.messagePlaceholder')}
        disabled={disabled}
      />
      <p className="-mt-3 text-end text-ink-3 text-small">
        {`${formatNumber(message.length)}/${formatNumber(INVITE_MESSAGE_LENGTH)}`}
      </p>
    </FormSection>
  )
}

/*
 * Draws the inputs of a customer form whose state belongs to the caller, and copies a picked
 * contact into that state. Text inputs bind themselves by name through `control`, while gender and
 * birth date take a value and a change handler and are bound here with useController. Contacts
 * come in through applyPickedContact, whether from the import button below or from a caller that
 * has one already.
 */
import { type UseFormReturn, useController } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { readPhone } from '@/shared/phone'
import type { PickedContact } from '@/shell/contacts/contact-picker'
import { GenderSelect } from '@/shell/contacts/GenderSelect'
import { ImportFromContactsButton } from '@/shell/contacts/ImportFromContactsButton'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { BirthDateSelect } from '@/ui/dates/BirthDateSelect'
import { Field } from '@/ui/fields/Field'
import { FormGrid, FormSection } from '@/ui/fields/FormSection'
import { MobileNumberField } from '@/ui/fields/MobileNumberField'
import { TextareaField } from '@/ui/fields/TextareaField'
import { TextField } from '@/ui/fields/TextField'
import type { CustomerFormValues } from './customer-form'

/**
 * Field names are checked against the schema's own type, so renaming a field there breaks the
 * build here instead of leaving an input unbound.
 */
export type CustomerForm = UseFormReturn<CustomerFormValues>

/**
 * Overwrites name and phone, whatever was typed there, and leaves the other fields as they are. On
 * a form without faults nothing is validated: a contact named in Latin letters goes in without a
 * message, and the schema objects when the form is submitted.
 */
export function applyPickedContact(form: CustomerForm, { name, phone }: PickedContact): void {
  // Only a fault that shows already is checked again, so that it goes once it is mended.
  const checked = (field: 'name' | 'phone') => ({ shouldValidate: form.getFieldState(field).invalid })
  // Each field decides for itself: with a fault showing at the phone alone, the name is set
  // unchecked and the phone is validated anew.
  form.setValue('name', name, checked('name'))
  form.setValue('phone', readPhone(phone), checked('phone'))
}

/**
 * Takes the whole form and not just its control, because a picked contact is written with setValue
 * and needs the state of the fields.
 */
export function CustomerFormFields({ form, disabled }: { form: CustomerForm; disabled: boolean }) {
  const { t } = useTranslation('customers')
  const { control } = form
  // The controller subscribes this component to the field, so a new choice renders the select
  // again with its value; reading it through getValues wouldn't.
  const { field: gender } = useController({ control, name: 'gender' })
  const { field: birthdate } = useController({ control, name: 'birthdate' })
  return (
    <>
      <FormSection
        title={t('create.identitySectionTitle')}
        subtitle={t('create.identitySectionSubtitle')}
        tourAnchor={TOUR_ANCHORS.customerIdentity}
        action={
          <ImportFromContactsButton
            size="sm"
            variant="default"
            disabled={disabled}
            onContactSelect={(contact) => applyPickedContact(form, contact)}
          />
        }
      >
        <FormGrid recipe="form-1-2">
          <TextField
            control={control}
            name="name"
            label={t('create.fields.name')}
            hint={t('create.fields.nameHint')}
            placeholder={t('create.fields.namePlaceholder')}
            autoComplete="off"
            persianDigits
            required
            disabled={disabled}
          />
          <MobileNumberField
            control={control}
            name="phone"
            label={t('create.fields.phone')}
            placeholder={t('create.fields.phonePlaceholder')}
            disabled={disabled}
          />
          <TextField
            control={control}
            name="email"
            label={t('create.fields.email')}
            placeholder={t('create.fields.emailPlaceholder')}
            type="email"
            autoComplete="email"
            dir="ltr"
            disabled={disabled}
          />
          <Field label={t('create.fields.gender')} required>
            <GenderSelect value={gender.value} onChange={gender.onChange} disabled={disabled} />
          </Field>
        </FormGrid>
        <TextareaField
          control={control}
          name="notes"
          label={t('create.fields.notes')}
          placeholder={t('create.fields.notesPlaceholder')}
          disabled={disabled}
        />
      </FormSection>
      <FormSection title={t('create.fields.birthdate')}>
        <BirthDateSelect value={birthdate.value} onChange={birthdate.onChange} disabled={disabled} />
      </FormSection>
    </>
  )
}

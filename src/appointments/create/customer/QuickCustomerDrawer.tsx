/*
 * Offers a short form, with name, gender and phone, that creates a customer and hands the result
 * to the booking at once. The zod schema drives the field errors and the submit button; a valid
 * form goes out through the create mutation. On success the answer is turned into a DraftCustomer,
 * passed to onAdded, and the form is cleared and closed. Name and phone can also be filled from
 * the device's contacts.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useMutation } from '@tanstack/react-query'
import { type Control, useController, useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { ONLY_ONLINE } from '@/session/query-client'
import { createCustomerMutation } from '@/session/salon/customer.mutations'
import { useWrite } from '@/session/writes/use-write'
import { Gender } from '@/shared/lib/api/openapi/enumerations'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import { PERSIAN_NAME_REGEX } from '@/shared/persian-name'
import { readPhone } from '@/shared/phone'
import { z } from '@/shared/zod'
import { GenderSelect } from '@/shell/contacts/GenderSelect'
import { ImportFromContactsButton } from '@/shell/contacts/ImportFromContactsButton'
import { PERSIAN_ONLY_MESSAGE } from '@/shell/credentials/profile-names'
import { i18n } from '@/texts'
import { Field } from '@/ui/fields/Field'
import { MobileNumberField } from '@/ui/fields/MobileNumberField'
import { TextField } from '@/ui/fields/TextField'
import { FormSheet } from '@/ui/sheets/FormSheet'
import type { DraftCustomer } from '../appointment-draft.store'

/**
 * Trimming comes before the length check, so a field of blanks counts as empty. The messages are
 * looked up once, when this module is evaluated, so the texts have to be loaded by then and a
 * later change of language doesn't reach them.
 */
const quickCustomerSchema = z.object({
  name: z
    .string()
    .trim()
    .min(1, i18n.t('appointments:create.quickCustomer.nameRequired'))
    .regex(PERSIAN_NAME_REGEX, PERSIAN_ONLY_MESSAGE),
  gender: z.enum(Gender, i18n.t('customers:validation.genderRequired')),
  phone: z.string().trim().min(1, i18n.t('appointments:create.quickCustomer.phoneRequired')),
})

/**
 * Derived from the schema, so a field added there has to be given a default value and an input
 * below as well.
 */
type QuickCustomer = z.infer<typeof quickCustomerSchema>

interface QuickCustomerDrawerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  businessId: string
  onAdded: (customer: DraftCustomer) => void
}

/** Adds the customer who is on the phone, with no more than a booking needs. */
export function QuickCustomerDrawer({ open, onOpenChange, businessId, onAdded }: QuickCustomerDrawerProps) {
  const { t } = useTranslation(['appointments', 'customers'])
  // Without a connection it fails at once: a customer that is sent later would join no booking.
  const creation = useWrite(useMutation({ ...createCustomerMutation(businessId), ...ONLY_ONLINE }), { open })
  // Validating on each change keeps isValid current, which is what enables the submit button.
  // Gender starts with a value, so only name and phone stand between an untouched form and a valid
  // one.
  const { control, handleSubmit, setValue, reset, formState } = useForm<QuickCustomer>({
    resolver: zodResolver(quickCustomerSchema),
    mode: 'onChange',
    defaultValues: { name: '', gender: Gender.Female, phone: '' },
  })

  // Clears the form on closing, so the next customer doesn't start with the last one's entries.
  // Both cancelling and success have to come through here.
  const changeOpen = (next: boolean) => {
    if (!next) reset()
    onOpenChange(next)
  }
  // The stored record wins over what was typed; the typed phone only steps in when the record
  // comes back without one. The customer is handed over before the form closes.
  const take = (customer: Customer, typedPhone: string) => {
    const name = customer.name.trim() || t('create.customer.unnamed')
    onAdded({ id: customer.id, name, phone: customer.phone || typedPhone, gender: customer.gender })
    changeOpen(false)
  }
  // The values are the schema's output and thus already trimmed. Only onDone closes the form, so
  // after a failure the entries are still there for another try.
  const add = (values: QuickCustomer) =>
    creation.send(values, {
      onDone: (customer) => take(customer, values.phone),
      failure: t('create.quickCustomer.createError'),
    })

  return (
    <FormSheet
      open={open}
      onOpenChange={changeOpen}
      title={t('create.quickCustomer.title')}
      description={t('create.quickCustomer.drawerHint')}
      write={creation}
      canSubmit={formState.isValid}
      onSubmit={handleSubmit(add)}
      cancelLabel={t('create.buttons.cancel')}
      submitLabel={t('create.quickCustomer.submit')}
      busyLabel={t('create.quickCustomer.submitting')}
    >
      <div className="flex flex-col gap-4">
        <ImportFromContactsButton
          disabled={creation.isPending}
          onContactSelect={({ name, phone }) => {
            // setValue alone doesn't run the schema's check; with shouldValidate an imported name
            // that breaks the rules shows its error right away.
            setValue('name', name, { shouldValidate: true })
            setValue('phone', readPhone(phone), { shouldValidate: true })
          }}
        />
        <TextField
          control={control}
          name="name"
          readOnly={creation.isPending}
          persianDigits
          label={t('create.quickCustomer.nameLabel')}
          placeholder={t('create.quickCustomer.namePlaceholder')}
          autoComplete="off"
          required
          autoFocus
        />
        <GenderField control={control} disabled={creation.isPending} />
        <MobileNumberField
          control={control}
          name="phone"
          readOnly={creation.isPending}
          label={t('create.quickCustomer.phoneLabel')}
          placeholder={t('create.quickCustomer.phonePlaceholder')}
          autoComplete="off"
        />
      </div>
    </FormSheet>
  )
}

interface GenderFieldProps {
  control: Control<QuickCustomer>
  disabled: boolean
}

/**
 * Connects the select to the form by hand, as it isn't a plain input that could be registered. The
 * ref lets the form move the focus here when the gender is invalid.
 */
function GenderField({ control, disabled }: GenderFieldProps) {
  const { t } = useTranslation('customers')
  // The disabled flag goes only to the select: given to useController, it would make the form
  // treat the value as undefined while sending.
  const { field, fieldState } = useController({ control, name: 'gender' })
  return (
    <Field label={t('create.fields.gender')} required error={fieldState.invalid} caption={fieldState.error?.message}>
      <GenderSelect
        value={field.value}
        onChange={field.onChange}
        onBlur={field.onBlur}
        ref={field.ref}
        disabled={disabled}
      />
    </Field>
  )
}

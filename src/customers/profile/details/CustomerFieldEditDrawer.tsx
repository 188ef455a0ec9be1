/*
 * Edits one field of a customer in a sheet, with the control that suits the field. The form starts
 * from the stored customer with the writes under way laid over it, checks the typed text on
 * submit, and sends a patch holding that field alone. The value travels as a string for every
 * field, dates and gender included, so one form serves them all. A successful write closes the
 * sheet; a failed one is either told in general or set as an error under the field.
 */
import { useMutation, useQuery } from '@tanstack/react-query'
import { useController } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { tellUntoldFailure } from '@/session/error-toasts'
import { NotClearedError, updateCustomerMutation } from '@/session/salon/customer.mutations'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { findFieldWrites, useRecordVersions } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import { Gender } from '@/shared/lib/api/openapi/enumerations'
import type { Customer, CustomerChanges } from '@/shared/lib/api/openapi/records/customers'
import { fromBirthDateIso, toBirthDateIso } from '@/shared/time/birth-date'
import { GenderSelect } from '@/shell/contacts/GenderSelect'
import { BirthDateSelect } from '@/ui/dates/BirthDateSelect'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { Textarea } from '@/ui/fields/Textarea'
import { useRecordForm } from '@/ui/fields/use-record-form'
import { FormSheet } from '@/ui/sheets/FormSheet'
import { customerQuery } from '../customer.query'
import {
  buildCustomerFieldPatch,
  type CustomerEditableField,
  getCustomerFieldLabel,
  getCustomerFieldValue,
  validateCustomerField,
} from './customer-fields'

interface CustomerFieldEditDrawerProps {
  /**
   * The stored customer, without pending edits: this component lays those over it itself.
   */
  customer: Customer
  field: CustomerEditableField
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function CustomerFieldEditDrawer({ customer, field, open, onOpenChange }: CustomerFieldEditDrawerProps) {
  const { t } = useTranslation('customers')
  const businessId = useBusinessId()
  const update = updateCustomerMutation(businessId, customer.id)
  // The same key finds this customer's pending writes and the changes they carry, so it must come
  // from the very mutation that sends them.
  const { mutationKey } = update
  const { send } = useWrite(useMutation(update), { open })
  // Narrowed to this field: a write to the notes shouldn't make the email's sheet look busy.
  const write = usePendingWrites(findFieldWrites(mutationKey, field))
  // The page may have been open for hours.
  useQuery({ ...customerQuery(businessId, customer.id), refetchOnMount: 'always' })
  // Changes are laid over the customer in order, so the last one wins: stored notes "a" with a
  // pending "ab" read as "ab". The empty first argument keeps the customer prop from being
  // altered.
  const record = useRecordVersions(mutationKey, (changes: CustomerChanges[]) => ({
    value: getCustomerFieldValue(Object.assign({}, customer, ...changes), field),
  }))
  // After a failed check the form doesn't check again at each keystroke, only at the next submit.
  // That is why the change handler below clears the error itself.
  const { form, getSetBack } = useRecordForm({ ...record, reValidateMode: 'onSubmit' })
  // The validator answers null for a good value, which becomes the true that the form takes as
  // valid. A returned text passes through and turns into the error message.
  const { field: control, fieldState } = useController({
    control: form.control,
    name: 'value',
    rules: { validate: (typed) => validateCustomerField(field, typed) ?? true },
  })
  const error = fieldState.error?.message

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title={getCustomerFieldLabel(field)}
      write={write}
      canSubmit={control.value.trim() !== record.awaited.value || 'value' in getSetBack()}
      submitLabel={t('detail.fieldEdit.save')}
      onSubmit={form.handleSubmit(({ value }) =>
        send(buildCustomerFieldPatch(field, value), {
          success: t('edit.messages.success'),
          // Closing waits for success, so what was typed isn't thrown away while the write can
          // still fail.
          onDone: () => onOpenChange(false),
          onFailed: (failure) => {
            // Only the error about a value that was not cleared has a message of its own beside
            // the field. Every other failure goes to the shared teller.
            if (!(failure instanceof NotClearedError)) return tellUntoldFailure(failure)
            form.setError('value', { message: t('detail.fieldEdit.notCleared') })
          },
        }),
      )}
    >
      <Field error={error !== undefined} caption={error ?? (field === 'name' && t('create.fields.nameHint'))}>
        <FieldControl
          field={field}
          value={control.value}
          disabled={write.isPending}
          onChange={(typed) => {
            control.onChange(typed)
            // Removes the message of an earlier attempt, including one set after a failed write,
            // as soon as the value changes.
            form.clearErrors()
          }}
        />
      </Field>
    </FormSheet>
  )
}

interface FieldControlProps {
  field: CustomerEditableField
  value: string
  disabled: boolean
  onChange: (value: string) => void
}

/** A note is mostly added to, and the browser would start typing in front of it. */
const putCaretAtEnd = (box: HTMLTextAreaElement | null) => box?.setSelectionRange(box.value.length, box.value.length)

/** What the frame around it adds, for assistive technology, goes on to the control. */
function FieldControl({ field, onChange, ...rest }: FieldControlProps) {
  const { t } = useTranslation('customers')
  const named = { ...rest, 'aria-label': getCustomerFieldLabel(field) }
  // For the controls that are typed in. The pickers below don't get these, as focus and
  // autocompletion settings are meant for text boxes.
  const typed = {
    ...named,
    autoFocus: true,
    autoComplete: 'off',
    // Unwraps the event, so that text boxes report a plain string just as the gender picker does.
    // The loose event type fits both input and textarea.
    onChange: ({ target }: { target: { value: string } }) => onChange(target.value),
  }
  // Each editable field needs its case here; one added to the type without it would get no
  // control.
  switch (field) {
    case 'name':
      return <Input {...typed} persianDigits placeholder={t('create.fields.namePlaceholder')} />
    case 'email':
      // Addresses run left to right, also on a right-to-left page.
      return <Input {...typed} type="email" dir="ltr" placeholder={t('create.fields.emailPlaceholder')} />
    case 'notes':
      return <Textarea {...typed} ref={putCaretAtEnd} rows={5} placeholder={t('create.fields.notesPlaceholder')} />
    case 'gender':
      return <GenderSelect {...named} value={rest.value || Gender.Female} onChange={onChange} />
    case 'birthdate':
      // At midnight, like the stored one: the same day chosen again is no change.
      return <BirthDateSelect {...rest} onChange={(day) => onChange(fromBirthDateIso(toBirthDateIso(day)))} />
  }
}

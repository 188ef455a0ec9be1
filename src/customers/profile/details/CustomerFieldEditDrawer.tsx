import { type SubmitEvent, useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { tellUntoldFailure } from '@/session/error-toasts'
import { type CustomerMutations, unwrapCustomerResponse } from '@/session/salon/customer.mutations'
import { useWrite } from '@/session/writes/use-write'
import { Gender } from '@/shared/lib/api/openapi/enumerations'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import { fromBirthDateIso, toBirthDateIso } from '@/shared/time/birth-date'
import { GenderSelect } from '@/shell/contacts/GenderSelect'
import { Button } from '@/ui/Button'
import { BirthDateSelect } from '@/ui/dates/BirthDateSelect'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { Textarea } from '@/ui/fields/Textarea'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import {
  buildCustomerFieldPatch,
  type CustomerEditableField,
  getCustomerFieldLabel,
  getCustomerFieldValue,
  validateCustomerField,
  wasClearingIgnored,
} from './customer-fields'

type Update = CustomerMutations['updateCustomerMutation']

class NotClearedError extends Error {}

/** The update, for which an answer that still holds an emptied value is a failure. */
const checkingCleared = (update: Update): Update => ({
  ...update,
  mutateAsync: async (change) => {
    const answer = await update.mutateAsync(change)
    if (wasClearingIgnored(unwrapCustomerResponse(answer), change.payload)) throw new NotClearedError()
    return answer
  },
})

interface CustomerFieldEditDrawerProps {
  customer: Customer
  field: CustomerEditableField
  update: Update
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function CustomerFieldEditDrawer({ customer, field, update, open, onOpenChange }: CustomerFieldEditDrawerProps) {
  const { t } = useTranslation('customers')
  const formId = useId()
  const save = useWrite(checkingCleared(update), { open })
  const offered = getCustomerFieldValue(customer, field)
  // Every opening starts from what is stored.
  const start = JSON.stringify([field, open, offered])
  const [draft, setDraft] = useState({ start, value: offered, error: '' })
  if (draft.start !== start) setDraft({ start, value: open ? offered : draft.value, error: '' })
  const { value, error } = draft
  const showError = (message: string) => setDraft((shown) => ({ ...shown, error: message }))
  const canSave = open && value.trim() !== offered && !save.isPending

  const saveCustomerField = (event: SubmitEvent) => {
    event.preventDefault()
    if (!canSave) return
    const fault = validateCustomerField(field, value)
    if (fault) return showError(fault)
    void save.send(
      { customerId: customer.id, payload: buildCustomerFieldPatch(field, value) },
      {
        success: t('edit.messages.success'),
        onDone: () => onOpenChange(false),
        onFailed: (failure) =>
          failure instanceof NotClearedError ? showError(t('detail.fieldEdit.notCleared')) : tellUntoldFailure(failure),
      },
    )
  }

  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={onOpenChange}
      title={getCustomerFieldLabel(field)}
      footer={
        <div className="grid w-full grid-cols-2 gap-2">
          <Button type="button" variant="outline" disabled={save.isRunning} onClick={() => onOpenChange(false)}>
            {t('cancel')}
          </Button>
          <Button type="submit" form={formId} disabled={!canSave} aria-busy={save.isPending}>
            {t(save.isPending ? 'edit.submitting' : 'detail.fieldEdit.save')}
          </Button>
        </div>
      }
    >
      <form id={formId} noValidate onSubmit={saveCustomerField} className="pt-1">
        <Field error={error !== ''} caption={error || (field === 'name' && t('create.fields.nameHint'))}>
          <FieldControl
            field={field}
            value={value}
            disabled={save.isPending}
            onChange={(typed) => setDraft({ start, value: typed, error: '' })}
          />
        </Field>
      </form>
    </ResponsiveDrawer>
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
  const typed = {
    ...named,
    autoFocus: true,
    autoComplete: 'off',
    onChange: ({ target }: { target: { value: string } }) => onChange(target.value),
  }
  switch (field) {
    case 'name':
      return <Input {...typed} persianDigits placeholder={t('create.fields.namePlaceholder')} />
    case 'email':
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

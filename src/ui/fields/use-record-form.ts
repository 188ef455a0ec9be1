import { useEffectEvent, useLayoutEffect, useRef } from 'react'
import { type DefaultValues, type FieldValues, type Path, type UseFormProps, useForm } from 'react-hook-form'
import { isSameValue, pickChanges } from '@/shared/same-value'

interface RecordFormOptions<Values extends FieldValues, Output>
  extends Omit<UseFormProps<Values, unknown, Output>, 'defaultValues' | 'values' | 'resetOptions'> {
  /** The record as the service holds it, as far as is known by now. */
  stored: Values
  /** The same with the changes laid over it that were still on their way when the form was opened. */
  awaited?: Values
}

/**
 * The form of a stored record. Each field that the user hasn't changed follows the record, while the form is open too;
 * what she has typed stays. Only what she has changed is to be sent: `getChanges`. Fields are told apart by their first
 * name, so a list or a day of the week is one field.
 */
export function useRecordForm<Values extends FieldValues, Output = Values>({
  stored,
  awaited = stored,
  ...options
}: RecordFormOptions<Values, Output>) {
  const form = useForm<Values, unknown, Output>({ ...options, defaultValues: stored as DefaultValues<Values> })
  const known = useRef(stored)

  const getChanges = (): Partial<Values> => pickChanges<Values>(form.getValues(), known.current)

  function lay(changes: Partial<Values>) {
    for (const [name, value] of Object.entries(changes)) {
      form.setValue(name as Path<Values>, value, { shouldDirty: true })
    }
  }

  function follow(record: Values, changes: Partial<Values>) {
    known.current = record
    // A field that is forgotten here would take no typing until it is drawn again.
    const kept = { keepFieldsRef: true, keepErrors: true, keepTouched: true, keepIsSubmitted: true }
    form.reset(record, { ...kept, keepSubmitCount: true })
    lay(changes)
  }

  /** After a success: the form stands on the answer, but for what was typed since `sent` was read from it. */
  const settle = (answer: Values, sent: Partial<Values>) => {
    const changes = getChanges()
    follow(answer, pickChanges<Values>(changes, sent))
  }

  const open = useEffectEvent(() => lay(pickChanges<Values>(awaited, stored)))
  useLayoutEffect(() => open(), [])

  useLayoutEffect(() => {
    if (!isSameValue(stored, known.current)) follow(stored, getChanges())
  })

  return { form, getChanges, settle }
}

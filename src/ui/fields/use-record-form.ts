import { useEffectEvent, useLayoutEffect, useRef } from 'react'
import { type DefaultValues, type FieldValues, type Path, type UseFormProps, useForm } from 'react-hook-form'
import { isSameValue, pickChanges } from '@/shared/same-value'

interface RecordFormOptions<Values extends FieldValues, Output>
  extends Omit<UseFormProps<Values, unknown, Output>, 'defaultValues' | 'values' | 'resetOptions'> {
  /** The record as the service holds it, as far as is known by now. */
  stored: Values
  /** The same with the changes laid over it that are still on their way. */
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
  // The service may hold what was submitted, or soon will: who sets such a field back to its known value changes it too.
  const sent = useRef(new Set<string>())

  function getChanges(): Partial<Values> {
    const values = form.getValues()
    const changed = Object.keys(pickChanges<Values>(values, known.current))
    const names = new Set([...changed, ...sent.current])
    return Object.fromEntries(Array.from(names, (name) => [name, values[name]])) as Partial<Values>
  }

  function lay(changes: Partial<Values>) {
    for (const [name, value] of Object.entries(changes)) {
      form.setValue(name as Path<Values>, value, { shouldDirty: true })
    }
  }

  function follow(record: Values, changes: Partial<Values>) {
    for (const name of Object.keys(pickChanges<Values>(record, known.current))) sent.current.delete(name)
    known.current = record
    // A field that is forgotten here would take no typing until it is drawn again.
    const kept = { keepFieldsRef: true, keepErrors: true, keepTouched: true, keepIsSubmitted: true }
    form.reset(record, { ...kept, keepSubmitCount: true })
    lay(changes)
  }

  /** After a success: the form stands on the answer, but for what was typed since `changes` was read from it. */
  const settle = (answer: Values, changes: Partial<Values>) => {
    const typedSince = pickChanges<Values>(getChanges(), changes)
    sent.current.clear()
    follow(answer, typedSince)
  }

  const note = (changes: Partial<Values>) => {
    for (const name of Object.keys(changes)) sent.current.add(name)
  }

  const underWay = pickChanges<Values>(awaited, stored)
  const open = useEffectEvent(() => {
    lay(underWay)
    note(underWay)
  })
  useLayoutEffect(() => open(), [])

  const { isDirty, isSubmitSuccessful, submitCount } = form.formState
  const noteSubmitted = useEffectEvent(() => note(pickChanges<Values>(form.getValues(), known.current)))
  useLayoutEffect(() => {
    if (submitCount > 0 && isSubmitSuccessful) noteSubmitted()
  }, [submitCount, isSubmitSuccessful])

  useLayoutEffect(() => {
    if (!isSameValue(stored, known.current)) follow(stored, getChanges())
  })

  /** There is something to send. */
  const isChanged = isDirty || Object.keys(underWay).length > 0
  return { form, isChanged, getChanges, settle }
}

import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { type DefaultValues, type FieldValues, type Path, type UseFormProps, useForm } from 'react-hook-form'
import { isSameValue, pickChanges } from '@/shared/same-value'
import { findChanges, findKept, findSetBack, follow, forgetRefused, type KnownRecord, noteSent } from './known-record'

interface RecordFormOptions<Values extends FieldValues, Output>
  extends Omit<UseFormProps<Values, unknown, Output>, 'defaultValues' | 'values' | 'resetOptions'> {
  /** The record as the service holds it, as far as is known by now. */
  stored: Values
  /** The same with the changes laid over it that are still on their way. */
  awaited: Values
  /** The same with the changes that the service has refused, and so doesn't hold. */
  refused: Values
}

/**
 * The form of a stored record. Each field that the user hasn't changed follows the record, while the form is open too;
 * what she has typed stays. Only what she has changed is to be sent: `getChanges`. Fields are told apart by their first
 * name, so a list or a day of the week is one field.
 */
export function useRecordForm<Values extends FieldValues, Output = Values>({
  stored,
  awaited,
  refused,
  ...options
}: RecordFormOptions<Values, Output>) {
  const form = useForm<Values, unknown, Output>({ ...options, defaultValues: stored as DefaultValues<Values> })
  const known = useRef<KnownRecord<Values>>({ stored, sent: {} })
  const drawn = useRef(stored)

  const getChanges = () => findChanges(form.getValues(), known.current)

  function lay(changes: Partial<Values>) {
    for (const [name, value] of Object.entries(changes)) {
      form.setValue(name as Path<Values>, value, { shouldDirty: true })
    }
  }

  function standOn(record: KnownRecord<Values>, changes: Partial<Values>) {
    known.current = record
    // A field that is forgotten here would take no typing until it is drawn again.
    const kept = { keepFieldsRef: true, keepErrors: true, keepTouched: true, keepIsSubmitted: true }
    form.reset(record.stored, { ...kept, keepSubmitCount: true })
    lay(changes)
  }

  /** After a success: the form stands on the answer, but for what was changed since `changes` was read from it. */
  const settle = (answer: Values, changes: Partial<Values>) =>
    standOn({ stored: answer, sent: {} }, pickChanges<Values>(getChanges(), changes))

  /** For a form that closes after a success: she may have gone on since it held `values`. */
  const hasChangedSince = (values: Values) => Object.keys(pickChanges<Values>(getChanges(), values)).length > 0

  /** For a button that is grey while there is nothing to save: a field can look as stored and not be so. */
  const getSetBack = () => findSetBack(form.getValues(), known.current)

  const underWay = pickChanges<Values>(awaited, stored)
  const open = useEffectEvent(() => lay(underWay))
  // Twice, since a field that is watched next to this hook hears of changes only once the form has been drawn.
  const [isDrawn, setIsDrawn] = useState(false)
  useLayoutEffect(() => {
    open()
    if (!isDrawn) setIsDrawn(true)
  }, [isDrawn])

  useLayoutEffect(() => {
    // After `settle`, the old record may be drawn once more before the page has the answer too.
    const isNewer = !isSameValue(stored, drawn.current) && !isSameValue(stored, known.current.stored)
    drawn.current = stored
    if (isNewer) {
      const values = form.getValues()
      standOn(follow(known.current, stored), findKept(values, known.current, stored))
    }
  })

  const { isDirty, isSubmitSuccessful, submitCount } = form.formState
  // A write can fail before it was ever drawn as under way, and the service hold it all the same.
  const noteSubmitted = useEffectEvent(() => {
    known.current = noteSent(known.current, pickChanges<Values>(form.getValues(), known.current.stored))
  })
  useLayoutEffect(() => {
    if (submitCount > 0 && isSubmitSuccessful) noteSubmitted()
  }, [submitCount, isSubmitSuccessful])

  useLayoutEffect(() => {
    known.current = noteSent(forgetRefused(known.current, pickChanges<Values>(refused, stored)), underWay)
  })

  /** There is something to send. */
  const isChanged = isDirty || Object.keys(underWay).length > 0
  return { form, isChanged, getChanges, hasChangedSince, getSetBack, settle }
}

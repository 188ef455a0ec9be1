import { useEffect, useEffectEvent } from 'react'
import type { FieldPath, FieldValues, UseFormReturn } from 'react-hook-form'

/** A field can't be written in while its form is at work; the first refused entry gets the caret back afterwards. */
export function useRefocusAfterRefusal<Values extends FieldValues, Output>(
  form: UseFormReturn<Values, unknown, Output>,
  ...names: FieldPath<Values>[]
): void {
  const { isSubmitting, submitCount } = form.formState
  const focusRefused = useEffectEvent(() => {
    const refused = names.find((name) => form.getFieldState(name).error)
    if (refused) form.setFocus(refused)
  })
  useEffect(() => {
    if (!isSubmitting && submitCount > 0) focusRefused()
  }, [isSubmitting, submitCount])
}

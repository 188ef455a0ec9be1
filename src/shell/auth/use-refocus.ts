import { useEffect } from 'react'
import type { FieldPath, FieldValues, UseFormReturn } from 'react-hook-form'

/** A field can't be written in while its form is at work; a refused entry gets the caret back afterwards. */
export function useRefocusAfterRefusal<Values extends FieldValues, Output>(
  form: UseFormReturn<Values, unknown, Output>,
  name: FieldPath<Values>,
): void {
  const { isSubmitting, submitCount } = form.formState
  useEffect(() => {
    if (!isSubmitting && submitCount > 0 && form.getFieldState(name).error) form.setFocus(name)
  }, [isSubmitting, submitCount, form, name])
}

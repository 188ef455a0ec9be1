/*
 * Binds a text input and a textarea to one field each of the profile autosave. Both go through the
 * same hook, which splits its answer into props for the surrounding Field and props for the
 * control inside. Typing only edits the shared values; leaving the field asks for the save. They
 * must stand inside ProfileAutosaveProvider, or useProfileAutosave throws.
 */
import { useState } from 'react'
import { Field } from '@/ui/fields/Field'
import { Input, type InputProps } from '@/ui/fields/Input'
import { Textarea } from '@/ui/fields/Textarea'
import { useProfileAutosave } from './ProfileAutosave'
import { findProfileProblem, PROFILE_LIMITS } from './profile-form'

interface AutosaveFieldProps {
  name: keyof typeof PROFILE_LIMITS
  label: string
  hint: string
  placeholder: string
  disabled: boolean
}

function useAutosaveField({ name, label, hint, ...looks }: AutosaveFieldProps) {
  const { values, savingFields, edit, save } = useProfileAutosave()
  // Once true it stays true, so after the first blur the problem is judged anew with each
  // keystroke and goes away as soon as the value is valid.
  const [wasLeft, setWasLeft] = useState(false)
  // What is half typed is no mistake yet.
  const problem = wasLeft ? findProfileProblem(name, values[name]) : undefined
  return {
    frame: { label, error: Boolean(problem), caption: problem ?? hint },
    control: {
      ...looks,
      name,
      value: values[name],
      maxLength: PROFILE_LIMITS[name],
      loading: savingFields[name],
      error: Boolean(problem),
      // The computed key hands over this one field, and the others are not mentioned.
      onChange: ({ target }: { target: { value: string } }) => edit({ [name]: target.value }),
      onBlur: () => {
        setWasLeft(true)
        save()
      },
    },
  }
}

type TextInputProps = Pick<InputProps, 'type' | 'inputMode' | 'autoComplete' | 'dir' | 'persianDigits'>

export function AutosaveTextField({
  type,
  inputMode,
  autoComplete,
  dir,
  persianDigits,
  ...field
}: AutosaveFieldProps & TextInputProps) {
  const { frame, control } = useAutosaveField(field)
  return (
    <Field {...frame}>
      <Input {...{ type, inputMode, autoComplete, dir, persianDigits }} {...control} />
    </Field>
  )
}

export function AutosaveTextareaField({ rows, ...field }: AutosaveFieldProps & { rows: number }) {
  const { frame, control } = useAutosaveField(field)
  return (
    <Field {...frame}>
      <Textarea {...control} rows={rows} />
    </Field>
  )
}

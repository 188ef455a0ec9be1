import { TextareaField, type TextareaFieldProps } from '@/ui/fields/TextareaField'
import { TextField, type TextFieldProps } from '@/ui/fields/TextField'
import { useProfileAutosave, useProfileForm } from './ProfileAutosave'
import { PROFILE_LIMITS, type TEXT_FIELDS, type BusinessProfileFormValues as Values } from './profile-form'

type TextName = (typeof TEXT_FIELDS)[number]
type Autosaved<Props> = Omit<Props, 'control' | 'name' | 'loading' | 'onBlur' | 'maxLength'> & { name: TextName }

function useAutosaveBinding(name: TextName) {
  const { control } = useProfileForm()
  const { savingFields, commit } = useProfileAutosave()
  return { control, maxLength: PROFILE_LIMITS[name], loading: savingFields[name], onBlur: () => commit(name) }
}

export function AutosaveTextField(props: Autosaved<TextFieldProps<Values, Values>>) {
  return <TextField {...props} {...useAutosaveBinding(props.name)} />
}

export function AutosaveTextareaField(props: Autosaved<TextareaFieldProps<Values, Values>>) {
  return <TextareaField {...props} {...useAutosaveBinding(props.name)} />
}

import { createContext, type ReactNode, use, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { useFormContext } from 'react-hook-form'
import type { BusinessSettings, BusinessSettingsPatch } from '@/shared/lib/api/openapi/records/business'
import { tellSaveFailure } from '../record/saving'
import {
  type AutosaveField,
  type BusinessProfileFormValues,
  PROFILE_VALUE_NAMES,
  TEXT_FIELDS,
  toProfileFormValues,
  toProfilePatch,
} from './profile-form'

interface ProfileAutosave {
  savingFields: Partial<Record<AutosaveField, boolean>>
  /** Saves what stands in the field, if it is valid and changed. */
  commit: (field: AutosaveField) => void
}

const AutosaveContext = createContext<ProfileAutosave | null>(null)

export function useProfileAutosave(): ProfileAutosave {
  const autosave = use(AutosaveContext)
  if (!autosave) throw new Error('useProfileAutosave must be used within ProfileAutosaveProvider')
  return autosave
}

export const useProfileForm = () => useFormContext<BusinessProfileFormValues>()

/**
 * The record as the form knows it. A field that the user hasn't changed follows a newer record: left as it was, it
 * would count as changed and undo what a colleague has saved.
 */
function useStoredValues(settings: BusinessSettings) {
  const { getValues, setValue } = useProfileForm()
  const stored = useRef(toProfileFormValues(settings))
  useEffect(() => {
    const next = toProfileFormValues(settings)
    for (const name of PROFILE_VALUE_NAMES) if (getValues(name) === stored.current[name]) setValue(name, next[name])
    stored.current = next
  }, [settings, getValues, setValue])
  return stored
}

interface ProfileAutosaveProviderProps {
  settings: BusinessSettings
  onSave: (patch: BusinessSettingsPatch) => Promise<unknown>
  children: ReactNode
}

export function ProfileAutosaveProvider({ settings, onSave, children }: ProfileAutosaveProviderProps) {
  const { getValues } = useProfileForm()
  const stored = useStoredValues(settings)
  const [savingFields, setSavingFields] = useState<ProfileAutosave['savingFields']>({})
  // A field may be left twice before the page is drawn again: by its blur, and with its page.
  const running = useRef(new Set<string>())

  const commit = async (field: AutosaveField) => {
    const patch = toProfilePatch(field, getValues(), stored.current)
    const key = JSON.stringify(patch)
    if (!patch || running.current.has(key)) return
    running.current.add(key)
    setSavingFields((fields) => ({ ...fields, [field]: true }))
    await onSave(patch).catch(tellSaveFailure)
    running.current.delete(key)
    setSavingFields((fields) => ({ ...fields, [field]: false }))
  }

  // System back takes the page away without a word to the field that has the focus. Here it is still in the document.
  const commitFocused = useEffectEvent(() => {
    const field = TEXT_FIELDS.find((name) => name === document.activeElement?.getAttribute('name'))
    if (field) void commit(field)
  })
  useLayoutEffect(() => () => commitFocused(), [])

  return <AutosaveContext value={{ savingFields, commit }}>{children}</AutosaveContext>
}

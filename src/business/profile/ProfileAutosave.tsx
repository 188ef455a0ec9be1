/*
 * Connects the profile form to the general autosave and shares the result through a context.
 * Stored settings become form values, pickValidFields sorts out what can be saved, and
 * toProfilePatch shapes it for the write.
 */
import { createContext, type ReactNode, use } from 'react'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useAutosave } from '@/session/writes/use-autosave'
import type { BusinessSettings } from '@/shared/lib/api/openapi/records/business'
import { recordWrite } from '../record/business-settings.mutations'
import { tellSaveFailure } from '../record/saving'
import { pickValidFields, toProfileFormValues, toProfilePatch } from './profile-form'

function useProfile(settings: BusinessSettings) {
  return useAutosave({
    stored: toProfileFormValues(settings),
    mutation: recordWrite(useBusinessId(), 'changeProfile', toProfilePatch),
    pickValid: pickValidFields,
    onFailed: tellSaveFailure,
  })
}

/**
 * Null stands for a missing provider, which the hook below turns into an error.
 */
const AutosaveContext = createContext<ReturnType<typeof useProfile> | null>(null)

export function useProfileAutosave() {
  const autosave = use(AutosaveContext)
  if (!autosave) throw new Error('useProfileAutosave must be used within ProfileAutosaveProvider')
  return autosave
}

/** There is no save button: each field saves itself when it is left. */
export function ProfileAutosaveProvider({ settings, children }: { settings: BusinessSettings; children: ReactNode }) {
  // Called once here and not in each field, so all fields share one set of values.
  return <AutosaveContext value={useProfile(settings)}>{children}</AutosaveContext>
}

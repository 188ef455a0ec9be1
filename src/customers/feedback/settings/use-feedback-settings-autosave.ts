import { useIsMutating, useMutation } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { useStore } from 'zustand'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import type { SurveySettings } from '@/shared/lib/api/openapi/records/feedback'
import { settingsWriteKey, updateSettingsMutation } from '../data/feedback.mutations'
import { createSurveyAutosave } from './survey-autosave'

/**
 * By business. A page that opens while a save is still due (offline, on a slow line) carries on with its values:
 * two savers would undo each other, and might turn a survey on again that shows as off.
 */
const lastAutosaves = new Map<string, ReturnType<typeof createSurveyAutosave>>()

/** `isSaving` is about either block. `onFailed` is taken once, when the page opens; after it has closed, a toast tells. */
export function useFeedbackSettingsAutosave(settings: SurveySettings, onFailed: (error: unknown) => void) {
  const businessId = useBusinessId()
  const { send } = useWrite(useMutation(updateSettingsMutation(businessId)))
  const isSaving = useIsMutating({ mutationKey: settingsWriteKey(businessId) }) > 0
  const [autosave] = useState(
    () =>
      (isSaving && lastAutosaves.get(businessId)) || createSurveyAutosave(settings, (body) => send(body, { onFailed })),
  )
  const { values, takeOver, ...edit } = autosave
  useEffect(() => void lastAutosaves.set(businessId, autosave), [businessId, autosave])
  useEffect(() => takeOver(settings), [takeOver, settings])
  return { ...edit, values: useStore(values), isSaving }
}

export type SurveyForm = ReturnType<typeof useFeedbackSettingsAutosave>

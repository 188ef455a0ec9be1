import { useMutation } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { useStore } from 'zustand'
import { useWrite } from '@/session/use-write'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { SurveySettings } from '@/shared/lib/api/openapi/records/feedback'
import { updateSettingsMutation } from '../data/feedback.mutations'
import { createSurveyAutosave } from './survey-autosave'

/** `onFailed` is taken once, when the page opens; after it has closed, a toast tells. */
export function useFeedbackSettingsAutosave(settings: SurveySettings, onFailed: (error: unknown) => void) {
  const { send, isPending } = useWrite(useMutation(updateSettingsMutation(useBusinessId())))
  const [{ values, takeOver, ...edit }] = useState(() =>
    createSurveyAutosave(settings, (body) => send(body, { onFailed })),
  )
  useEffect(() => takeOver(settings), [takeOver, settings])
  return { ...edit, values: useStore(values), isSaving: isPending }
}

export type SurveyForm = ReturnType<typeof useFeedbackSettingsAutosave>

import type { UseMutationResult } from '@tanstack/react-query'
import { type FormEvent, useId, useState } from 'react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { tellUntoldFailure } from '@/session/error-toasts'
import { useWrite } from '@/session/writes/use-write'
import { getApiErrorMessage } from '@/shared/api-errors'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import type { PendingWrite } from '@/ui/pending-write'
import { toast } from '@/ui/toasts/toast'
import {
  findMalformedTime,
  toWorkingHoursFormValues,
  toWorkingHoursRows,
  validatePersonnelHoursWithinBusinessHours,
  type WorkingHoursFormValues,
} from './working-hours-form'

interface WeekFormOptions<Variables> {
  rows: readonly WorkingHoursRow[]
  /** The business's week, where the form is a member's. */
  within?: readonly WorkingHoursRow[]
  /** Answers with the week as it was stored. */
  mutation: UseMutationResult<WorkingHoursRow[], Error, Variables>
  toVariables: (schedule: WorkingHoursRow[]) => Variables
  success: string
  /** For a failure for which the service has no words. */
  failure: string
}

export type WeekForm = ReturnType<typeof useWeekForm>

/** A week while it is being changed. The page holds it, since grid and save button stand apart. */
export function useWeekForm<Variables>({
  rows,
  within,
  mutation,
  toVariables,
  success,
  failure,
}: WeekFormOptions<Variables>) {
  const { t } = useTranslation('schedule')
  const id = useId()
  const write = useWrite(mutation)
  const save: PendingWrite = write
  // A closed day is stored without its times.
  const [lastSaved, setLastSaved] = useState<WorkingHoursFormValues>()
  // The library compares by content: a week that is only read again leaves an edit alone.
  const { control, formState, getValues, reset } = useForm({ values: toWorkingHoursFormValues(rows, lastSaved) })
  const { isDirty } = formState

  function submit(event: FormEvent) {
    event.preventDefault()
    if (!isDirty || save.isPending) return
    // The form changes its own values in place.
    const values = structuredClone(getValues())
    const schedule = toWorkingHoursRows(values)
    const problem = findMalformedTime(values) ?? (within && validatePersonnelHoursWithinBusinessHours(schedule, within))
    if (problem) {
      toast.error(t(`validation.${problem}`), { id: 'week-problem' })
      return
    }
    void write.send(toVariables(schedule), {
      success,
      failure,
      // New times of a closed day are not stored: the week may come back as it was, and is saved all the same.
      onDone: (stored) => {
        setLastSaved(values)
        reset(toWorkingHoursFormValues(stored, values))
      },
      onFailed: (error) => tellUntoldFailure(error, getApiErrorMessage(error, failure)),
    })
  }

  return { id, control, submit, isDirty, save }
}

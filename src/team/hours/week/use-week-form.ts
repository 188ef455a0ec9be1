import { useMutation } from '@tanstack/react-query'
import { type FormEvent, useId, useState } from 'react'
import { tellUntoldFailure } from '@/session/error-toasts'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { useDoubtfulChanges, useRecordVersions } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import { getApiErrorMessage } from '@/shared/lib/api/api-errors'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { isSameValue } from '@/shared/same-value'
import { useRecordForm } from '@/ui/fields/use-record-form'
import { toast } from '@/ui/toasts/toast'
import type { WeekMutation } from './week.mutations'
import {
  describeWeekProblem,
  findMalformedTime,
  layDaysOver,
  toWorkingHoursFormValues,
  toWorkingHoursRows,
  validatePersonnelHoursWithinBusinessHours,
} from './working-hours-form'

interface WeekFormOptions {
  /** Missing where they could not be read: the page shows no form then, and can't save. */
  rows: readonly WorkingHoursRow[] | undefined
  /** The business's week, where the form is a member's. */
  within?: readonly WorkingHoursRow[]
  mutation: WeekMutation
  success: string
  /** For a failure for which the service has no words. */
  failure: string
}

export type WeekForm = ReturnType<typeof useWeekForm>

/** A week while it is being changed. The page holds it, since grid and save button stand apart. */
export function useWeekForm({ rows = [], within, mutation, success, failure }: WeekFormOptions) {
  const id = useId()
  const { send } = useWrite(useMutation(mutation))
  /** Also what was sent before the page was left and opened again. */
  const write = usePendingWrites({ mutationKey: mutation.mutationKey })
  const isInDoubt = useDoubtfulChanges(mutation.mutationKey) !== undefined
  // A closed day is stored without its times.
  const [shown, setShown] = useState(() => toWorkingHoursFormValues(rows))
  const record = useRecordVersions(mutation.mutationKey, (changes: WorkingHoursRow[][]) =>
    toWorkingHoursFormValues(changes.reduce(layDaysOver, [...rows]), shown),
  )
  const { form, isChanged, getChanges, getSetBack, settle } = useRecordForm(record)
  // As they are sent: of a closed day, the times don't matter.
  const hasUnsavedEdits = () =>
    (isInDoubt && Object.keys(getSetBack()).length > 0) ||
    !isSameValue(toWorkingHoursRows(form.getValues()), toWorkingHoursRows(record.awaited))

  function submit(event: FormEvent) {
    event.preventDefault()
    const [values, changes] = [form.getValues(), getChanges()]
    const found =
      findMalformedTime(values) ??
      (within && validatePersonnelHoursWithinBusinessHours(toWorkingHoursRows(values), within))
    if (found) {
      toast.error(describeWeekProblem(found), { id: 'week-problem' })
      return
    }
    void send(toWorkingHoursRows(changes), {
      inPlaceOf: write,
      success,
      failure,
      onDone: (schedule) => {
        setShown(values)
        settle(toWorkingHoursFormValues(schedule, values), changes)
      },
      onFailed: (error) => tellUntoldFailure(error, getApiErrorMessage(error, failure)),
    })
  }

  return { id, control: form.control, submit, isChanged, hasUnsavedEdits, write }
}

import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import { tellFeedbackFailure, updateSettingsMutation } from '../data/feedback.mutations'
import {
  type AddressProblem,
  classifyFeedbackSettingsError,
  differs,
  findAddressProblems,
  normalizePrimaryReview,
  type PublicReviewRow,
  type StoredReviews,
  toPublicReviewPayload,
  toPublicReviewValues,
} from './public-reviews'

/** The review addresses as they are being edited. They are kept here, above a block that can be folded away. */
export function usePublicReviewForm(settings: StoredReviews) {
  const write = useWrite(useMutation(updateSettingsMutation(useBusinessId())))
  const stored = toPublicReviewValues(settings)
  const [values, setValues] = useState(stored)
  const [saved, setSaved] = useState(stored)
  const [problems, setProblems] = useState<AddressProblem[]>([])

  const isChanged = differs(values, saved)
  if (differs(stored, saved)) {
    setSaved(stored)
    if (!isChanged) setValues(stored)
  }

  function changeRows(change: (row: PublicReviewRow, index: number) => Partial<PublicReviewRow>) {
    const rows = values.publicReviews.map((row, index) => ({ ...row, ...change(row, index) }))
    setValues({ ...values, publicReviews: normalizePrimaryReview(rows) })
  }

  /** For a failed save of either block. */
  function tellFailure(error: unknown) {
    const problem = classifyFeedbackSettingsError(error)
    if (problem) setProblems([problem])
    else tellFeedbackFailure(error)
  }

  function save() {
    const found = findAddressProblems(values)
    setProblems(found)
    if (found.length > 0) return
    void write.send(toPublicReviewPayload(values), {
      // What was typed while the answer was on its way stays.
      onDone: (answer) => answer && setValues((now) => (now === values ? toPublicReviewValues(answer) : now)),
      onFailed: tellFailure,
    })
  }

  return {
    write,
    values,
    problems,
    isChanged,
    save,
    tellFailure,
    setEnabled(publicReviewEnabled: boolean) {
      setValues({ ...values, publicReviewEnabled })
      setProblems(problems.filter(({ kind }) => kind !== 'urlRequired'))
    },
    setAddress(edited: number, url: string) {
      changeRows((_, index) => (index === edited ? { url } : {}))
      setProblems(problems.filter(({ row }) => row !== null && row !== edited))
    },
    setPrimary: (chosen: string) => changeRows(({ platform }) => ({ isPrimary: platform === chosen })),
  }
}

export type PublicReviewForm = ReturnType<typeof usePublicReviewForm>

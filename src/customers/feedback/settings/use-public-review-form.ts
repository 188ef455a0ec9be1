/*
 * Holds the public review values while they are edited and sends what changed. Stored settings
 * become form values, the watched form values are compared with the record, and a save sends the
 * differing fields once no address problem is found. The answer goes back into the form through
 * `settle`; a refusal becomes a problem at a row or a general message. Rows are known by their
 * index in `platforms`, which the problems and `setAddress` share.
 */
import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { useWatch } from 'react-hook-form'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { useDoubtfulChanges, useRecordVersions } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import { useRecordForm } from '@/ui/fields/use-record-form'
import { tellFeedbackFailure } from '../data/feedback.mutations'
import { changePublicReviewsMutation } from './feedback-settings.mutations'
import {
  type AddressProblem,
  classifyFeedbackSettingsError,
  findAddressProblems,
  findPrimaryAfter,
  getReviewChanges,
  listReviewPlatforms,
  type PublicReviewValues,
  type StoredReviews,
  toPublicReviewValues,
} from './public-reviews'

/** The review addresses as they are being edited. They are kept here, above a block that can be folded away. */
export function usePublicReviewForm(settings: StoredReviews) {
  const mutation = changePublicReviewsMutation(useBusinessId())
  const { mutationKey } = mutation
  const { send } = useWrite(useMutation(mutation))
  const stored = toPublicReviewValues(settings)
  const isInDoubt = useDoubtfulChanges(mutationKey) !== undefined
  // Later changes win over earlier ones, and all of them over the stored values.
  const lay = (changes: Partial<PublicReviewValues>[]): PublicReviewValues => Object.assign({}, stored, ...changes)
  const record = useRecordVersions(mutationKey, lay)
  const { form, getSetBack, settle } = useRecordForm(record)
  const values = { ...stored, ...useWatch({ control: form.control }) }
  const platforms = listReviewPlatforms(settings)
  const [problems, setProblems] = useState<AddressProblem[]>([])
  /** Also of what was sent before the page was left and opened again. */
  const write = usePendingWrites({ mutationKey })
  // While an earlier change is in doubt, the fields from `getSetBack` count as changed too, even
  // if they equal the record.
  const changes = { ...getReviewChanges(values, record.awaited), ...(isInDoubt && getSetBack()) }

  /** For a failed save of either block. */
  function tellFailure(error: unknown) {
    // A problem with an address replaces those shown; any other failure is told in the general way
    // and leaves them.
    const problem = classifyFeedbackSettingsError(error)
    if (problem) setProblems([problem])
    else tellFeedbackFailure(error)
  }

  function save() {
    const found = findAddressProblems(platforms, values)
    setProblems(found)
    if (found.length > 0) return
    // A field goes out when it differs from the stored settings or is among `changes`, so
    // comparing with just one of the two would leave some out.
    void send(
      { ...getReviewChanges(values, stored), ...changes },
      {
        inPlaceOf: write,
        // `values` are those of the render in which the save began, not what was typed since.
        onDone: (answer) => settle(toPublicReviewValues(answer), values),
        onFailed: tellFailure,
      },
    )
  }

  return {
    write,
    values,
    platforms,
    problems,
    isChanged: Object.keys(changes).length > 0,
    isUnsaved: Object.keys(changes).length > 0 || write.isPending,
    save,
    tellFailure,
    setEnabled(isEnabled: boolean) {
      form.setValue('publicReviewEnabled', isEnabled)
      // Switching the block may settle a missing address, but an overlong one is still too long.
      setProblems(problems.filter(({ kind }) => kind !== 'urlRequired'))
    },
    setAddress(edited: number, url: string) {
      const platform = platforms[edited]
      if (platform) {
        form.setValue(platform, url)
        // `values` still holds the state before this edit, which `findPrimaryAfter` needs to know
        // the main page so far; the new address is passed beside it.
        form.setValue('primary', findPrimaryAfter(platforms, values, [platform, url]))
      }
      // Problems of the whole block go with any edit, those of other rows stay.
      setProblems(problems.filter(({ row }) => row !== null && row !== edited))
    },
    // An unknown platform clears the choice, and `findPrimary` then falls back to the first page
    // with an address.
    setPrimary: (chosen: string) => form.setValue('primary', platforms.find((platform) => platform === chosen) ?? ''),
  }
}

export type PublicReviewForm = ReturnType<typeof usePublicReviewForm>

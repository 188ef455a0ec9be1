import {
  type MutationFilters,
  type MutationKey,
  matchMutation,
  type UseMutationOptions,
  useMutation,
  useQueryClient,
} from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { isSameValue } from '@/shared/same-value'
import { usePendingWrites } from './pending-writes'
import { useWrite } from './use-write'

type Keyed<Answer, Values, Context> = UseMutationOptions<Answer, Error, Values, Context> & { mutationKey: MutationKey }

function useSuccess<Answer>(filters: MutationFilters, onDone: (answer: Answer) => void): void {
  const writes = useQueryClient().getMutationCache()
  const lead = useEffectEvent((write: Parameters<typeof matchMutation>[1], answer: Answer) => {
    if (matchMutation(filters, write)) onDone(answer)
  })
  useEffect(
    () =>
      writes.subscribe((event) => {
        if (event.type === 'updated' && event.action.type === 'success') lead(event.mutation, event.action.data)
      }),
    [writes],
  )
}

interface RecordWriteOptions<Answer> {
  open?: boolean
  /** Where a success leads, also that of a write that was sent before the page was left and opened again. */
  onDone?: (answer: Answer) => void
}

/**
 * The one write that a question is about: this mutation with these values, from whichever screen it was sent. It can be
 * given up when the page was left and opened again, and giving it up leaves the same write to another record alone.
 */
export function useRecordWrite<Answer, Values, Context>(
  mutation: Keyed<Answer, Values, Context>,
  values: Values,
  { open, onDone = () => {} }: RecordWriteOptions<Answer> = {},
) {
  const { send } = useWrite(useMutation(mutation), { open })
  const filters: MutationFilters = {
    mutationKey: mutation.mutationKey,
    predicate: ({ state }) => isSameValue(state.variables, values),
  }
  const write = usePendingWrites(filters)
  useSuccess(filters, onDone)
  return { ...write, send: (ends?: Parameters<typeof send>[1]) => send(values, ends) }
}

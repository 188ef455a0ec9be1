import { type MutationKey, type UseMutationOptions, useMutation } from '@tanstack/react-query'
import { isSameValue } from '@/shared/same-value'
import { usePendingWrites } from './under-way'
import { useWrite } from './use-write'

type Keyed<Answer, Values, Context> = UseMutationOptions<Answer, Error, Values, Context> & { mutationKey: MutationKey }

/**
 * The one write that a question is about: this mutation with these values, from whichever screen it was sent. It can be
 * given up when the page was left and opened again, and giving it up leaves the same write to another record alone.
 */
export function useRecordWrite<Answer, Values, Context>(
  mutation: Keyed<Answer, Values, Context>,
  values: Values,
  stay?: { open: boolean },
) {
  const { send } = useWrite(useMutation(mutation), stay)
  const write = usePendingWrites({
    mutationKey: mutation.mutationKey,
    predicate: ({ state }) => isSameValue(state.variables, values),
  })
  return { ...write, send: (ends?: Parameters<typeof send>[1]) => send(values, ends) }
}

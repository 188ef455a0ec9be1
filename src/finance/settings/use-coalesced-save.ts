import { useState } from 'react'
import { useFinanceMutation } from '../books/use-finance-mutation'
import { createCoalescedSave } from './coalesced-save'

/** Each group builds its flat body in one place, so the order of the fields is always the same. */
const isSameBody = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b)

/** The saver of one group of settings. It finishes its work also when the page has been left. */
export function useCoalescedSave<Value>(
  operation: (businessId: string, value: Value) => Promise<unknown>,
  stored: Value | null,
) {
  const write = useFinanceMutation(operation, ['settings'])
  const [save] = useState(() => createCoalescedSave<Value>(write.send, isSameBody, stored))
  return { save, failure: write.error }
}

import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'
import { tellRefusal } from '@/session/error-toasts'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import { isOutcomeUnknown, SessionOverError } from '@/shared/api-errors'
import type { Dependencies } from './dependencies'
import { describeFailure, FinanceFailure, isTurnedAway, toFinanceFailure } from './failure'
import { financeQueryKey } from './use-finance-query'

/** On a dead line the reads take minutes, and whoever gives up on the spinner records the payment again. */
const REFRESH_PATIENCE_MS = 5000

/** Reads again what a write has touched, and waits for it as long as one can. */
export async function readAgain(cache: QueryClient, businessId: string, dependencies: Dependencies): Promise<void> {
  const reads = dependencies.map(async (word) => {
    const queryKey = financeQueryKey(businessId, word)
    // An answer that is on its way may be older than the write.
    await cache.cancelQueries({ queryKey })
    await cache.invalidateQueries({ queryKey })
  })
  await Promise.race([Promise.all(reads), new Promise((done) => setTimeout(done, REFRESH_PATIENCE_MS))])
}

/**
 * A write of the page's business. It is never repeated by itself, and ends when the reads that it touched are fresh. Its
 * screen tells of a failure in a `FinanceFailureAlert`.
 */
export function useFinanceMutation<Answer, Variables = void>(
  operation: (businessId: string, variables: Variables) => Promise<Answer>,
  dependencies: Dependencies,
) {
  const businessId = useBusinessId()
  const cache = useQueryClient()
  const mutation = useMutation<Answer, FinanceFailure, Variables>({
    mutationKey: financeQueryKey(businessId, 'write'),
    retry: false,
    mutationFn: async (variables) => {
      try {
        const answer = await operation(businessId, variables)
        await readAgain(cache, businessId, dependencies)
        return answer
      } catch (error) {
        // Nobody is there any more to be told, and nothing is read in the name of the next user.
        if (error instanceof SessionOverError) throw error
        const failure = toFinanceFailure(error)
        if (!isOutcomeUnknown(error)) tellRefusal(error)
        const reading = isTurnedAway(error) ? null : readAgain(cache, businessId, dependencies)
        // Any other refusal may come from a price or an account that no longer holds: the form shows the new ones.
        if (failure.unknown || failure.conflict) await reading
        throw failure
      }
    },
  })
  const write = useWrite(mutation)

  /** `onDone` is skipped when the screen was left; a toast then tells of a failure that no alert can show. */
  const send = (variables: Variables, onDone?: (answer: Answer) => void): Promise<boolean> =>
    write.send(variables, {
      onDone,
      onFailed: () => {},
      failure: (error) => (error instanceof FinanceFailure ? describeFailure(error) : undefined),
    })

  return { ...mutation, ...write, send }
}

/** What the record shows of a write: nothing yet, that it was carried out, or that somebody else's came first. */
export type ReadOutcome = 'open' | 'done' | 'overtaken'

const OVERTAKEN = new FinanceFailure('', { conflict: true })

/** For a write whose answer may get lost: what was read since can tell. `onDone` does what an answer would have done. */
export function useReadOutcome<Write extends { error: FinanceFailure | null; isSuccess: boolean; submittedAt: number }>(
  write: Write,
  outcome: ReadOutcome,
  onDone?: () => void,
): Write {
  // The next step may change the record once more: what was read of this write goes on to hold.
  const [known, setKnown] = useState<{ submittedAt: number; outcome: ReadOutcome } | null>(null)
  const isKnown = known?.submittedAt === write.submittedAt
  const read = write.error?.unknown ? (isKnown ? known.outcome : outcome) : 'open'
  if (read !== 'open' && !isKnown) setKnown({ submittedAt: write.submittedAt, outcome: read })
  const goOn = useEffectEvent(() => onDone?.())
  useEffect(() => {
    if (read === 'done') goOn()
  }, [read])
  if (read === 'open') return write
  return read === 'done' ? { ...write, error: null, isSuccess: true } : { ...write, error: OVERTAKEN }
}

/** Of several writes on one screen, the last one started speaks: an older refusal must not hide an unknown outcome. */
export function getLatestFailure(
  ...writes: readonly { submittedAt: number; error: FinanceFailure | null }[]
): FinanceFailure | null {
  return writes.toSorted((a, b) => b.submittedAt - a.submittedAt)[0]?.error ?? null
}

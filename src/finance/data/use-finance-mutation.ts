import { type Query, type QueryClient, type QueryKey, useMutation, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'
import { tellRefusal } from '@/session/error-toasts'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { mayHaveBeenCarriedOut } from '@/session/writes/unanswered-writes'
import { useWrite } from '@/session/writes/use-write'
import { isOutcomeUnknown, isRetryableNetworkError, SessionOverError } from '@/shared/lib/api/api-errors'
import { i18n } from '@/texts'
import type { Dependencies } from './dependencies'
import { describeFailure, FinanceFailure, isTurnedAway, toFinanceFailure } from './failure'
import { financeQueryKey } from './use-finance-query'

/** A button spins until the reads are done. On a dead line they take minutes, and people record the payment again. */
const REFRESH_PATIENCE_MS = 5000

/** An outage mostly lasts longer than the tries of one read. */
const NEXT_READ_MS = 5000

/** Goes on asking for what shows and could not be read: it may be what tells of a write whose answer got lost. */
async function readUntilAnswered(cache: QueryClient, queryKey: QueryKey): Promise<void> {
  const isUnread = (query: Query) => query.isActive() && isRetryableNetworkError(query.state.error)
  while (cache.getQueryCache().findAll({ queryKey, predicate: isUnread }).length > 0) {
    await new Promise((done) => setTimeout(done, NEXT_READ_MS))
    await cache.refetchQueries({ queryKey, predicate: isUnread }, { cancelRefetch: false })
  }
}

/** Reads again what a write has changed, and waits for the answers, but not for ever. */
export async function readAgain(cache: QueryClient, businessId: string, dependencies: Dependencies): Promise<void> {
  const reads = dependencies.map(async (word) => {
    const queryKey = financeQueryKey(businessId, word)
    // An answer that is on its way may be older than the write.
    await cache.cancelQueries({ queryKey })
    await cache.invalidateQueries({ queryKey })
    void readUntilAnswered(cache, queryKey)
  })
  await Promise.race([Promise.all(reads), new Promise((done) => setTimeout(done, REFRESH_PATIENCE_MS))])
}

/** The service may refuse a press because the one before it was carried out and only its answer got lost. */
function toFailureAfter(earlier: FinanceFailure | null, error: unknown): FinanceFailure {
  const failure = toFinanceFailure(error)
  const inDoubt = failure.inDoubt || earlier?.inDoubt || mayHaveBeenCarriedOut(error)
  return new FinanceFailure(failure.message, { ...failure, inDoubt })
}

/** Where the screen was left, no record is read that could tell more. A toast has room for a short text. */
const describeUnseen = (failure: FinanceFailure) =>
  failure.inDoubt ? i18n.t('finance:unknownBrief') : describeFailure(failure)

/**
 * A write of the page's business. It is never repeated by itself, and ends once everything that it has changed is read
 * again. Its screen tells of a failure in a `FinanceFailureAlert`.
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
        // The user has signed out: nobody is there to be told, and nothing may be read in the next user's name.
        if (error instanceof SessionOverError) throw error
        const failure = toFailureAfter(mutation.error, error)
        // What may be no refusal at all waits for the record. The alert tells of it then, if there are any words.
        const canWait = failure.inDoubt && describeFailure(failure) !== undefined
        if (!isOutcomeUnknown(error) && !canWait) tellRefusal(error)
        const reading = isTurnedAway(error) ? null : readAgain(cache, businessId, dependencies)
        // After a lost answer or a conflict the user needs the new state to go on. After other refusals it is read
        // in the background: a price or an account may have changed.
        if (failure.inDoubt || failure.conflict) await reading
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
      failure: (error) => (error instanceof FinanceFailure ? describeUnseen(error) : undefined),
    })

  return { ...mutation, ...write, send }
}

/** What the record shows of a write: nothing yet, that it was carried out, or that somebody else's came first. */
export type ReadOutcome = 'open' | 'done' | 'overtaken'

const OVERTAKEN = new FinanceFailure('', { conflict: true })

/**
 * Finds out from the record what became of a write whose answer got lost. If it was carried out, it counts as done and
 * `onDone` runs, as after an answer. So it does when a second press was refused because the first had been carried out.
 */
export function useReadOutcome<Write extends { error: FinanceFailure | null; isSuccess: boolean; submittedAt: number }>(
  write: Write,
  outcome: ReadOutcome,
  onDone?: () => void,
): Write {
  // What was found out is kept: the next write may change the record so that it no longer shows this one.
  const [known, setKnown] = useState<{ submittedAt: number; outcome: ReadOutcome } | null>(null)
  const isKnown = known?.submittedAt === write.submittedAt
  const read = write.error?.inDoubt ? (isKnown ? known.outcome : outcome) : 'open'
  if (read !== 'open' && !isKnown) setKnown({ submittedAt: write.submittedAt, outcome: read })
  const goOn = useEffectEvent(() => onDone?.())
  useEffect(() => {
    if (read === 'done') goOn()
  }, [read])
  if (read === 'done') return { ...write, error: null, isSuccess: true }
  // A refusal says it in its own words.
  return read === 'overtaken' && write.error?.unknown ? { ...write, error: OVERTAKEN } : write
}

/** Of several writes on a screen the newest tells of its failure: an older refusal must not hide an unknown outcome. */
export function getLatestFailure(
  ...writes: readonly { submittedAt: number; error: FinanceFailure | null }[]
): FinanceFailure | null {
  return [...writes].sort((a, b) => b.submittedAt - a.submittedAt)[0]?.error ?? null
}

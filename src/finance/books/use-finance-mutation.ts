import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useStay } from '@/session/writes/use-write'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'
import type { Dependencies } from './dependencies'
import { type FinanceFailure, toFinanceFailure } from './failure'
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

/** A write of the page's business. It is never repeated by itself, and ends when the reads that it touched are fresh. */
export function useFinanceMutation<Answer, Variables = void>(
  operation: (businessId: string, variables: Variables) => Promise<Answer>,
  dependencies: Dependencies,
) {
  const businessId = useBusinessId()
  const cache = useQueryClient()
  const beginStay = useStay()
  const mutation = useMutation<Answer, FinanceFailure, Variables>({
    mutationKey: financeQueryKey(businessId, 'write'),
    retry: false,
    mutationFn: async (variables) => {
      try {
        const answer = await operation(businessId, variables)
        await readAgain(cache, businessId, dependencies)
        return answer
      } catch (error) {
        const failure = toFinanceFailure(error)
        if (failure.unknown || failure.conflict) await readAgain(cache, businessId, dependencies)
        throw failure
      }
    },
  })

  /** `onDone` is skipped when the screen was left; a toast then tells of a failure that no alert can show. */
  function send(variables: Variables, onDone?: (answer: Answer) => void): Promise<FinanceFailure | null> {
    const hasStayed = beginStay()
    return mutation.mutateAsync(variables).then(
      (answer) => {
        if (hasStayed()) onDone?.(answer)
        return null
      },
      (failure: FinanceFailure) => {
        const text = failure.unknown ? i18n.t('finance:unknown') : failure.message
        if (text && !hasStayed()) toast.error(text, { id: text })
        return failure
      },
    )
  }

  return { ...mutation, send }
}

/** Of several writes on one screen, the last one started speaks: an older refusal must not hide an unknown outcome. */
export function getLatestFailure(
  ...writes: readonly { submittedAt: number; error: FinanceFailure | null }[]
): FinanceFailure | null {
  return writes.toSorted((a, b) => b.submittedAt - a.submittedAt)[0]?.error ?? null
}

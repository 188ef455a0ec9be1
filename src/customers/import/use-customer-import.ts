import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useChangesUnderWay } from '@/session/writes/under-way'
import { useStay, useWrite } from '@/session/writes/use-write'
import { formatNumber } from '@/shared/digits'
import { isRefusal } from '@/shared/lib/api/api-errors'
import type { CustomerImportSummary } from '@/shared/lib/api/openapi/records/customers'
import { randomUuid } from '@/shared/random-uuid'
import { isSameValue } from '@/shared/same-value'
import { i18n } from '@/texts'
import { type ImportSelection, importCustomersMutation } from './import-customers'
import type { ImportPhase } from './import-rules'

export interface ImportFailure {
  phase: ImportPhase['phase']
  error: unknown
}

/** One selection on its way in. */
interface ImportAttempt {
  selection: ImportSelection
  /** Kept over failed commits, so that the service takes a selection once however often it is sent. */
  idempotencyKey: string
  preview?: CustomerImportSummary
  result?: CustomerImportSummary
  failure?: ImportFailure
}

const describeEnd = ({ created, failed }: CustomerImportSummary): string =>
  i18n.t(failed > 0 ? 'customers:create.bulk.endedWithFailed' : 'customers:create.bulk.ended', {
    created: formatNumber(created),
    failed: formatNumber(failed),
  })

/** Every selection is checked by a dry run at once, and imported when the user has seen the figures. */
export function useCustomerImport() {
  const mutation = importCustomersMutation(useBusinessId())
  const write = useWrite(useMutation(mutation))
  const underWay = useChangesUnderWay<ImportPhase>(mutation.mutationKey)
  const beginStay = useStay()
  const [attempt, setAttempt] = useState<ImportAttempt | null>(null)

  function check(next: ImportAttempt) {
    const { selection, idempotencyKey } = next
    setAttempt(next)
    void write.send(
      { selection, phase: 'preview' },
      {
        onDone: (preview) => setAttempt({ selection, idempotencyKey, preview }),
        onFailed: (error) => setAttempt({ selection, idempotencyKey, failure: { phase: 'preview', error } }),
      },
    )
  }

  function choose(selection: ImportSelection | null) {
    if (!selection) setAttempt(null)
    // The second half of a double tap puts the same contact aside once more. After a failed check it is meant anew.
    else if (attempt?.failure?.phase === 'preview' || !isSameValue(selection, attempt?.selection))
      check({ selection, idempotencyKey: randomUuid() })
  }

  function commit() {
    if (!attempt) return
    const { selection, idempotencyKey, preview } = attempt
    const hasStayed = beginStay()
    setAttempt({ selection, idempotencyKey, preview })
    void write.send(
      { selection, phase: 'commit', idempotencyKey },
      {
        // Who has stayed sees the figures.
        success: (result) => (hasStayed() ? undefined : describeEnd(result)),
        // A refusal is told in the service's own words.
        failure: (error) => (isRefusal(error) ? undefined : i18n.t('customers:create.bulk.endUnknown')),
        onDone: (result) => setAttempt({ selection, idempotencyKey, preview, result }),
        onFailed: (error) => setAttempt({ selection, idempotencyKey, preview, failure: { phase: 'commit', error } }),
      },
    )
  }

  return {
    ...attempt,
    isBusy: write.isPending,
    /** Perhaps from this page as it was before she left it: the same customers would be refused the second time. */
    isImporting: underWay.some(({ phase }) => phase === 'commit'),
    /** For the sheet that asks on leaving: a check stores nothing, so all is unsaved even while one is on its way. */
    ownWrite: write.variables?.phase === 'commit' ? write : { ...write, isRunning: false },
    choose,
    checkAgain: () => attempt && check({ selection: attempt.selection, idempotencyKey: attempt.idempotencyKey }),
    commit,
  }
}

export type CustomerImport = ReturnType<typeof useCustomerImport>

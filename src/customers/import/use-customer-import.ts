import { useMutation } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import type { CustomerImportSummary } from '@/shared/lib/api/openapi/records/customers'
import { randomUuid } from '@/shared/random-uuid'
import type { ImportPhase } from '@/shell/contacts/customer-import'
import { type ImportSelection, importCustomersMutation } from './import-customers'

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

/** Every selection is checked by a dry run at once, and imported when the user has seen the figures. */
export function useCustomerImport() {
  const write = useWrite(useMutation(importCustomersMutation(useBusinessId())))
  const [attempt, setAttempt] = useState<ImportAttempt | null>(null)
  // The write knows of a press only a moment later: too late for the second half of a double tap.
  const isTaken = useRef(false)

  async function run(next: ImportAttempt | null, phase: ImportPhase['phase']) {
    if (isTaken.current) return
    setAttempt(next && { ...next, failure: undefined })
    if (!next) return
    const { selection, idempotencyKey, preview } = next
    const kept = { selection, idempotencyKey, preview }
    isTaken.current = true
    await write.send(phase === 'commit' ? { selection, phase, idempotencyKey } : { selection, phase }, {
      onDone: (summary) => setAttempt({ ...kept, [phase === 'commit' ? 'result' : 'preview']: summary }),
      onFailed: (error) => setAttempt({ ...kept, failure: { phase, error } }),
    })
    isTaken.current = false
  }

  return {
    ...attempt,
    isBusy: write.isPending,
    choose: (selection: ImportSelection | null) =>
      void run(selection && { selection, idempotencyKey: randomUuid() }, 'preview'),
    checkAgain: () => void run(attempt, 'preview'),
    commit: () => void run(attempt, 'commit'),
  }
}

export type CustomerImport = ReturnType<typeof useCustomerImport>

import type { MutationKey } from '@tanstack/react-query'
import { useState } from 'react'
import { ActionsUnlessWaiting } from '@/ui/press/ActionsUnlessWaiting'
import { usePendingWrites } from './under-way'

/**
 * Stands above the form of a new record. What was sent from it before it was left, and still waits for the connection,
 * can be taken back here; no page of its own shows it yet.
 */
export function EarlierWrites({ mutationKey }: { mutationKey: MutationKey }) {
  const [openedAt] = useState(Date.now)
  const write = usePendingWrites({ mutationKey, predicate: ({ state }) => state.submittedAt < openedAt })
  return (
    <div className="flex items-center gap-3 px-4 pb-3 empty:hidden">
      <ActionsUnlessWaiting write={write} size="sm">
        {null}
      </ActionsUnlessWaiting>
    </div>
  )
}

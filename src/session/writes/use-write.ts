import { type Mutation, type UseMutationResult, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { isSameValue } from '@/shared/same-value'
import { DOUBLE_TAP_MS } from '@/ui/press/double-tap'
import type { PendingWrite } from '@/ui/press/pending-write'
import { toast } from '@/ui/toasts/toast'
import { tellUntoldFailure } from '../error-toasts'
import { WithdrawnError, waitUnlessWithdrawn, withdrawWaiting } from './withdrawal'

/**
 * For an answer that may come when its screen is gone. Call the result at the press: what it returns says later
 * whether the user has stayed since. A sheet passes its `open`; closed and opened again, it has been left.
 */
export function useStay(open = true): () => () => boolean {
  const stay = useRef({ isOver: false })
  useEffect(() => {
    if (!open) return
    const current = { isOver: false }
    stay.current = current
    return () => {
      current.isOver = true
    }
  }, [open])
  return () => {
    const atPress = stay.current
    return () => !atPress.isOver
  }
}

interface WriteEnds<Answer> {
  /** The writes to the same record whose changes this one holds too: those that still wait are taken back. */
  inPlaceOf?: PendingWrite
  /** The toast of a success, shown wherever the user is by then. Given nothing to show, the function has told it itself. */
  success?: string | ((answer: Answer) => string | undefined)
  /** The toast of a failure that nothing else has told of, in place of the general words. */
  failure?: string | ((error: unknown) => string | undefined)
  /** Where a success leads: closing, resetting, navigating. Skipped when the screen was left. */
  onDone?: (answer: Answer) => void
  /** The screen's own way to tell of a failure. Without it, or when the screen was left, one toast does. */
  onFailed?: (error: unknown) => void
}

interface Press {
  values: unknown
  write: Mutation | undefined
  end: Promise<boolean>
  /** Set by its success. */
  forgetting?: ReturnType<typeof setTimeout>
}

function findSame(presses: readonly Press[], values: unknown): Press | undefined {
  const same = presses.findLast((press) => isSameValue(press.values, values))
  // Writes of one scope run in order: on, off and on again ends with "on" only if the last is sent too.
  return same?.write?.options.scope && same !== presses.at(-1) ? undefined : same
}

/** Ties a write to the page or sheet that it is sent from. A sheet that stays mounted while closed passes its `open`. */
export function useWrite<Answer, Variables, Context>(
  { mutateAsync, reset, isPending, isPaused, variables }: UseMutationResult<Answer, Error, Variables, Context>,
  { open = true }: { open?: boolean } = {},
) {
  const cache = useQueryClient()
  const writes = cache.getMutationCache()
  const beginStay = useStay(open)
  const presses = useRef(new Set<Press>())

  async function tellEnd(
    answered: Promise<Answer>,
    { success, failure, onDone, onFailed }: WriteEnds<Answer>,
  ): Promise<boolean> {
    const hasStayed = beginStay()
    let answer: Answer
    try {
      answer = await answered
    } catch (error) {
      if (error instanceof WithdrawnError) reset()
      else if (onFailed && hasStayed()) onFailed(error)
      else tellUntoldFailure(error, typeof failure === 'function' ? failure(error) : failure)
      return false
    }
    const words = typeof success === 'function' ? success(answer) : success
    if (words) toast.success(words)
    if (hasStayed()) onDone?.(answer)
    return true
  }

  /**
   * On a quick line a write is done before the second half of a double tap comes, which still sees the old page. Every
   * tap of a burst begins the moment anew, or the last ones would send again.
   */
  function forgetSoon(press: Press) {
    clearTimeout(press.forgetting)
    press.forgetting = setTimeout(() => presses.current.delete(press), DOUBLE_TAP_MS)
  }

  /**
   * Never fails; promises whether the write was carried out. A second press with the same values joins the first: a
   * double tap can come before the button is drawn as busy.
   */
  function send(values: Variables, ends: WriteEnds<Answer> = {}): Promise<boolean> {
    const first = findSame([...presses.current], values)
    if (first) {
      if (first.forgetting) forgetSoon(first)
      return first.end
    }
    ends.inPlaceOf?.withdraw()
    const answer = mutateAsync(values)
    // The newest is this one, which the line above has just added.
    const write = writes.getAll().at(-1)
    const press: Press = { values, write, end: tellEnd(waitUnlessWithdrawn(writes, write, answer), ends) }
    // With another press in between, the same values are meant anew.
    for (const earlier of presses.current) if (earlier.forgetting) presses.current.delete(earlier)
    presses.current.add(press)
    void press.end.then((isDone) => {
      if (isDone) forgetSoon(press)
      else presses.current.delete(press)
    })
    return press.end
  }

  return {
    send,
    variables,
    /** Running or waiting for the connection: disables what would send again. */
    isPending,
    /** On its way: disables "cancel". A write that only waits holds nobody. */
    isRunning: isPending && !isPaused,
    withdraw: () => void withdrawWaiting(cache, (write) => [...presses.current].some((press) => press.write === write)),
  } satisfies PendingWrite & Record<string, unknown>
}

import type { UseMutationResult } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { toast } from '@/ui/toasts/toast'
import { tellUntoldFailure } from '../error-toasts'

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
  /** The toast of a success, shown wherever the user is by then. */
  success?: string | ((answer: Answer) => string)
  /** The toast of a failure that nothing else has told of, in place of the general words. */
  failure?: string
  /** Where a success leads: closing, resetting, navigating. Skipped when the screen was left. */
  onDone?: (answer: Answer) => void
  /** The screen's own way to tell of a failure. Without it, or when the screen was left, one toast does. */
  onFailed?: (error: unknown) => void
}

/** Ties a write to the page or sheet that it is sent from. A sheet that stays mounted while closed passes its `open`. */
export function useWrite<Answer, Variables, Context>(
  { mutateAsync, isPending, isPaused, variables }: UseMutationResult<Answer, Error, Variables, Context>,
  { open = true }: { open?: boolean } = {},
) {
  const beginStay = useStay(open)

  /** Never fails; promises whether the write was carried out. */
  async function send(
    values: Variables,
    { success, failure, onDone, onFailed }: WriteEnds<Answer> = {},
  ): Promise<boolean> {
    const hasStayed = beginStay()
    let answer: Answer
    try {
      answer = await mutateAsync(values)
    } catch (error) {
      if (onFailed && hasStayed()) onFailed(error)
      else tellUntoldFailure(error, failure)
      return false
    }
    if (success) toast.success(typeof success === 'string' ? success : success(answer))
    if (hasStayed()) onDone?.(answer)
    return true
  }

  return {
    send,
    variables,
    /** Running or waiting for the connection: disables what would send again. */
    isPending,
    /** On its way: disables "cancel". A write that only waits holds nobody. */
    isRunning: isPending && !isPaused,
  }
}

import { i18n } from '@/texts'
import { toast } from '../toasts/toast'

/** What a screen has to know of the write that it sends, to let the user give it up. */
export interface PendingWrite {
  /** On its way, or waiting for the connection. */
  isPending: boolean
  /** On its way: it can't be taken back any more. */
  isRunning: boolean
  /** Takes back what still waits, so that it never leaves the phone. */
  withdraw: () => void
  /** How many changes wait, where it can be more than one. */
  waiting?: number
}

/** Nothing of it has left the phone. */
export const isWaiting = ({ isPending, isRunning }: PendingWrite): boolean => isPending && !isRunning

/** For a screen that is left by "cancel": nothing else would say that what was promised for later is not done. */
export function giveUp(write: PendingWrite | null): void {
  if (!write) return
  if (isWaiting(write)) toast.info(i18n.t('common:writeGivenUpMessage'))
  write.withdraw()
}

/** Of a form that sends one of several writes. */
export const joinWrites = (...writes: readonly PendingWrite[]): PendingWrite => ({
  isPending: writes.some((write) => write.isPending),
  isRunning: writes.some((write) => write.isRunning),
  withdraw: () => {
    for (const write of writes) write.withdraw()
  },
})

import { useEffect } from 'react'
import { releaseLeaveGuard, useNavigationLeaveGuard } from '../navigation-leave-guard'
import { giveUp, type PendingWrite } from '../press/pending-write'
import { ConfirmSheet } from './ConfirmSheet'

interface LeaveSheetProps {
  /** The page holds unsaved work. */
  when: boolean
  /** What saves that work. On its way it is no longer unsaved; while it waits, leaving takes it back. */
  write: PendingWrite | null
  title: string
  description?: string
  leaveLabel: string
  stayLabel?: string
  /** Also has the browser ask before a reload or the closing of the tab. */
  asksBeforeUnload?: boolean
}

function stay() {
  const { pending, setPending } = useNavigationLeaveGuard.getState()
  setPending(null)
  pending?.reset()
}

function leave() {
  const { pending } = useNavigationLeaveGuard.getState()
  releaseLeaveGuard()
  pending?.proceed()
}

/** Asks before unsaved work is left for another page; one for each page. */
export function LeaveSheet({
  when: hasEdits,
  write,
  leaveLabel,
  stayLabel,
  asksBeforeUnload = false,
  ...texts
}: LeaveSheetProps) {
  const isAsking = useNavigationLeaveGuard((guard) => guard.pending !== null)
  const when = hasEdits && write?.isRunning !== true

  useEffect(() => {
    if (!when) return
    useNavigationLeaveGuard.getState().setActive(true)
    return () => {
      stay()
      releaseLeaveGuard()
    }
  }, [when])

  useEffect(() => {
    if (!when || !asksBeforeUnload) return
    const ask = (event: BeforeUnloadEvent) => {
      if (useNavigationLeaveGuard.getState().active) event.preventDefault()
    }
    window.addEventListener('beforeunload', ask)
    return () => window.removeEventListener('beforeunload', ask)
  }, [when, asksBeforeUnload])

  return (
    <ConfirmSheet
      {...texts}
      open={isAsking}
      onOpenChange={(open) => !open && stay()}
      confirmLabel={leaveLabel}
      cancelLabel={stayLabel}
      write={null}
      onConfirm={() => {
        giveUp(write)
        leave()
      }}
    />
  )
}

import { useEffect } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { type ToastEntry, toast, useWaitingToasts } from './toast'

function WaitingToast({ entry }: { entry: ToastEntry }) {
  useEffect(() => {
    if (entry.type === 'loading' || entry.timeout === 0) return
    const timer = setTimeout(() => toast.dismiss(entry.id), entry.timeout)
    return () => clearTimeout(timer)
  }, [entry])
  return (
    <button
      type="button"
      data-slot="toast"
      onClick={() => toast.dismiss(entry.id)}
      className={joinClassNames(
        'rounded-card border bg-surface px-4 py-3 text-start text-body-2 text-ink shadow-toast wrap-anywhere focus-ring',
        // On a good line the real toast is there before this one shows.
        'transition-opacity delay-300 duration-200 starting:opacity-0',
        entry.type === 'error' ? 'border-danger-solid/25' : 'border-line',
      )}
    >
      {entry.description}
    </button>
  )
}

/** Says it plainly while the toaster's code is missing: a line that has dropped brings none. */
export function WaitingToasts() {
  return (
    <div
      aria-live="polite"
      className="fixed inset-x-3 top-[calc(var(--kavendo-safe-area-top)+12px)] z-100 mx-auto flex max-w-105 flex-col-reverse gap-2"
    >
      {useWaitingToasts().map((entry) => (
        <WaitingToast key={entry.id} entry={entry} />
      ))}
    </div>
  )
}

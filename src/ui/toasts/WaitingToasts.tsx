/*
 * Draws queued toasts until a host connects; `connectToastHost` then empties the queue and hands
 * the entries over. Each toast times its own dismissal, which goes through the shared store.
 */
import { X } from 'lucide-react'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { type ToastEntry, toast, useWaitingToasts } from './toast'
import { TOAST_CLOSE, TOAST_FRAME, TOASTS_PLACE } from './toast-looks'

function WaitingToast({ entry }: { entry: ToastEntry }) {
  const { t } = useTranslation('common')
  useEffect(() => {
    // `show` gives loading toasts the default 3000 ms too, so the type must be tested as well as
    // 0.
    if (entry.type === 'loading' || entry.timeout === 0) return
    const timer = setTimeout(() => toast.dismiss(entry.id), entry.timeout)
    // Handing over to the host unmounts this toast; a timer left running would close the host's
    // toast with the same id early.
    return () => clearTimeout(timer)
  }, [entry])
  return (
    <div
      data-slot="toast"
      className={joinClassNames(
        TOAST_FRAME,
        // On a good line the real toast is there before this one shows.
        'transition-opacity delay-300 duration-200 starting:opacity-0',
        entry.type === 'error' ? 'border-danger-solid/25' : 'border-line',
      )}
    >
      <p className="min-w-0 flex-1 text-body-2 text-ink wrap-anywhere">{entry.description}</p>
      <button type="button" aria-label={t('close')} onClick={() => toast.dismiss(entry.id)} className={TOAST_CLOSE}>
        <X aria-hidden strokeWidth={1.75} />
      </button>
    </div>
  )
}

/** Says it plainly while the toaster's code is missing: a line that has dropped brings none. */
export function WaitingToasts() {
  // The live region stays mounted while empty, so screen readers notice toasts added later.
  return (
    <div aria-live="polite" className={joinClassNames(TOASTS_PLACE, 'pointer-events-none flex flex-col-reverse gap-2')}>
      {useWaitingToasts().map((entry) => (
        <WaitingToast key={entry.id} entry={entry} />
      ))}
    </div>
  )
}

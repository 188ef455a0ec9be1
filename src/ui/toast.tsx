/*
 * Queues, sends and draws the short messages that appear at the top of the screen. Calls from
 * plain code and from the context API meet in `show`, which settles the id and passes the toast to
 * one shared manager. Until `AppToaster` is mounted, calls are held in `waiting`; its effect
 * replays them in order, and from then on they go straight through. `ToastList` reads the
 * manager's toasts and renders each with the look of its kind.
 */
import { Toast } from '@base-ui/react/toast'
import { CircleCheck, CircleX, Info, LoaderCircle, TriangleAlert, X } from 'lucide-react'
import { createContext, type ReactNode, useContext, useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'

export type ToastType = 'success' | 'error' | 'warning' | 'info'
/**
 * Kept apart from `ToastType`, so that `showToast` can't be asked for a loading toast; that goes
 * through `toast.loading`, which gives back the id needed to end it.
 */
type ToastKind = ToastType | 'loading'

export interface ToastOptions {
  /** Milliseconds on the screen. */
  duration?: number
  /** A toast with the id of one that still shows replaces it. */
  id?: string
}

const DEFAULT_DURATION = 3000

/**
 * Lives outside of React, so that code without hooks can reach it. `AppToaster` hands this same
 * manager to the provider.
 */
const manager = Toast.createToastManager()

// Toasts asked for before the host is on the page (a session that ends during start-up) wait for it.
let waiting: (() => void)[] | null = []
/**
 * An array in `waiting` means that no host is mounted, null that one is. Dismissals take this way
 * too, so a toast that is shown and dismissed before the host arrives is replayed in that order.
 */
function whenHosted(action: () => void) {
  if (waiting) waiting.push(action)
  else action()
}

let lastId = 0
function show(type: ToastKind, message: string, { duration = DEFAULT_DURATION, id }: ToastOptions = {}): string {
  // Counts up even when the caller brings an id, so generated numbers can have gaps: a plain call,
  // one with the id `sync` and another plain call give `toast-1`, `sync` and `toast-3`.
  lastId += 1
  const toastId = id ?? `toast-${lastId}`
  // The id is fixed before this may be put off, so the caller can use it at once, even for a toast
  // that still waits.
  whenHosted(() =>
    manager.add({
      id: toastId,
      type,
      description: message,
      timeout: duration,
    }),
  )
  return toastId
}

/** Toasts for code outside of components; screens may use it as well. Each call gives the toast's id. */
export const toast = {
  success: (message: string, options?: ToastOptions) => show('success', message, options),
  error: (message: string, options?: ToastOptions) => show('error', message, options),
  warning: (message: string, options?: ToastOptions) => show('warning', message, options),
  info: (message: string, options?: ToastOptions) => show('info', message, options),
  /** Stays until it is dismissed or replaced through its id. */
  loading: (message: string, options?: ToastOptions) => show('loading', message, options),
  /** Without an id every toast goes. */
  dismiss: (id?: string) => whenHosted(() => manager.close(id)),
}

function showToast(message: string, type: ToastType = 'info', duration?: number) {
  // Whatever is not one of the three named types falls back to `info`, including a string that
  // slipped past the type check at runtime.
  const kind = type === 'success' || type === 'error' || type === 'warning' ? type : 'info'
  // A duration left undefined gets the default in `show`, since destructuring defaults apply to
  // undefined. A 0 is passed on as 0.
  show(kind, message, { duration })
}

/**
 * One constant object for the whole app: the context value never changes identity, so a new render
 * of the provider alone doesn't render its consumers again.
 */
const toastApi = {
  showToast,
  showSuccess: (message: string, duration?: number) => showToast(message, 'success', duration),
  showError: (message: string, duration?: number) => showToast(message, 'error', duration),
  showWarning: (message: string, duration?: number) => showToast(message, 'warning', duration),
  showInfo: (message: string, duration?: number) => showToast(message, 'info', duration),
}
export type ToastApi = typeof toastApi

const ToastContext = createContext<ToastApi | null>(null)

export function ToastProvider({ children }: { children: ReactNode }) {
  return <ToastContext value={toastApi}>{children}</ToastContext>
}

export function useToast(): ToastApi {
  const api = useContext(ToastContext)
  // The context starts as null, so a component outside the provider fails here with a clear
  // message and not later at a call on null.
  if (!api) throw new Error('useToast must be used within a ToastProvider')
  return api
}

/**
 * The `Record` over `ToastKind` makes a new kind without a look a type error.
 */
const LOOKS: Record<ToastKind, { icon: typeof Info; color: string; border: string }> = {
  success: { icon: CircleCheck, color: 'text-settled', border: 'border-settled/25' },
  info: { icon: Info, color: 'text-accent', border: 'border-accent-edge' },
  warning: { icon: TriangleAlert, color: 'text-waiting-solid', border: 'border-waiting-solid/35' },
  error: { icon: CircleX, color: 'text-danger-solid', border: 'border-danger-solid/25' },
  loading: { icon: LoaderCircle, color: 'text-accent animate-spin', border: 'border-line' },
}

function isToastKind(type: string | undefined): type is ToastKind {
  // `Object.hasOwn` ignores inherited names, so a type such as `toString` doesn't pass for a kind.
  return type !== undefined && Object.hasOwn(LOOKS, type)
}

function ToastItem({ item }: { item: Toast.Root.ToastObject }) {
  const { t } = useTranslation('common')
  const { icon: Icon, color, border } = LOOKS[isToastKind(item.type) ? item.type : 'info']
  return (
    <Toast.Root
      toast={item}
      swipeDirection={['up', 'left', 'right']}
      data-slot="toast"
      className={joinClassNames(
        'absolute inset-x-0 top-0 flex items-start gap-2.5 rounded-card border bg-surface py-3 ps-4 pe-1 shadow-toast focus-ring',
        'translate-x-(--toast-swipe-movement-x) translate-y-[calc(var(--toast-offset-y)+var(--toast-index)*8px+var(--toast-swipe-movement-y))]',
        'transition-[translate,opacity] duration-200 ease-appear data-swiping:transition-none',
        'data-starting-style:-translate-y-full data-starting-style:opacity-0 data-ending-style:opacity-0 data-ending-style:duration-160 data-ending-style:ease-leave data-limited:opacity-0',
        border,
      )}
    >
      <Icon aria-hidden className={joinClassNames('mt-0.5 size-5 shrink-0', color)} strokeWidth={1.75} />
      <Toast.Description className="line-clamp-2 min-w-0 flex-1 text-body-2 text-ink wrap-anywhere" />
      <Toast.Close
        aria-label={t('close')}
        className="-my-2.5 flex size-11 shrink-0 items-center justify-center rounded-control text-ink-3 focus-ring"
      >
        <X aria-hidden className="size-4.5" strokeWidth={1.75} />
      </Toast.Close>
    </Toast.Root>
  )
}

/**
 * A component of its own because `useToastManager` reads the context of `Toast.Provider` and so
 * has to run beneath it.
 */
function ToastList() {
  const { toasts } = Toast.useToastManager()
  return toasts.map((item) => <ToastItem key={item.id} item={item} />)
}

type AppToasterProps = Omit<Toast.Provider.Props, 'children' | 'toastManager'>

/** Draws the toasts, once for the whole app. */
export function AppToaster(props: AppToasterProps) {
  const { t } = useTranslation('notifications')
  useEffect(() => {
    const actions = waiting ?? []
    // Set to null before the replay, so that a toast asked for by one of the actions goes straight
    // to the manager. React runs the effects of children first, so those of `Toast.Provider` have
    // run by now.
    waiting = null
    for (const action of actions) action()
    return () => {
      // Once the host is gone, calls are collected again for the next one to mount.
      waiting = []
    }
  }, [])
  // `toastManager` comes after the spread props, so it can't be overridden, while `timeout` can.
  // Toasts from `show` carry their own timeout either way.
  return (
    <Toast.Provider timeout={DEFAULT_DURATION} {...props} toastManager={manager}>
      <Toast.Portal>
        <Toast.Viewport
          data-slot="toaster"
          aria-label={t('title')}
          className="fixed inset-x-3 top-[calc(var(--kavendo-safe-area-top)+12px)] z-100 mx-auto max-w-105"
        >
          <ToastList />
        </Toast.Viewport>
      </Toast.Portal>
    </Toast.Provider>
  )
}

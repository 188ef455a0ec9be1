/*
 * Draws toasts that may carry a button, such as one leading to a page. On mount `AppToaster` hands
 * its manager to `connectToastHost`, and the toasts added to that manager come back through
 * `ToastList`. `onOpen` is passed down the same way to `ToastItem`, which calls it with the path
 * of the toast whose button is pressed.
 */
import { Toast } from '@base-ui/react/toast'
import { CircleCheck, CircleX, Info, LoaderCircle, TriangleAlert, X } from 'lucide-react'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { connectToastHost, DEFAULT_DURATION, type ToastEntry, type ToastKind } from './toast'
import { TOAST_CLOSE, TOAST_FRAME, TOAST_OPEN, TOASTS_PLACE } from './toast-looks'

/**
 * Created once outside the component, so a new render neither loses its toasts nor needs a new
 * connection.
 */
const manager = Toast.createToastManager()

const LOOKS: Record<ToastKind, { icon: typeof Info; color: string; border: string }> = {
  success: { icon: CircleCheck, color: 'text-settled', border: 'border-settled/25' },
  info: { icon: Info, color: 'text-accent', border: 'border-accent-edge' },
  warning: { icon: TriangleAlert, color: 'text-waiting-solid', border: 'border-waiting-solid/35' },
  error: { icon: CircleX, color: 'text-danger-solid', border: 'border-danger-solid/25' },
  loading: { icon: LoaderCircle, color: 'text-accent animate-spin', border: 'border-line' },
}

function isToastKind(type: string | undefined): type is ToastKind {
  // Guards the lookup in `LOOKS`: the library types a toast's type as an optional string, and an
  // unknown one would have no icon to draw.
  return type !== undefined && Object.hasOwn(LOOKS, type)
}

type Entry = Toast.Root.ToastObject<ToastEntry['data']>

interface Opener {
  /** Leads to the page that a toast tells of. */
  onOpen?: (path: string) => void
}

function ToastItem({ item, onOpen }: Opener & { item: Entry }) {
  const { t } = useTranslation('common')
  // An action given in the data wins. Otherwise a path makes one: `opens: '/visits'` gives a
  // button labelled with `t('open')` that calls `onOpen` with `/visits`. With neither, `action` is
  // undefined: no button is drawn and the text is cut after four lines. The button is a
  // `Toast.Close`, so a press also closes the toast.
  const { opens, action = opens && { label: t('open'), run: () => onOpen?.(opens) } } = item.data ?? {}
  const { icon: Icon, color, border } = LOOKS[isToastKind(item.type) ? item.type : 'info']
  return (
    <Toast.Root
      toast={item}
      swipeDirection={[]}
      data-slot="toast"
      className={joinClassNames(
        TOAST_FRAME,
        'absolute inset-x-0 top-0 translate-y-[calc(var(--toast-offset-y)+var(--toast-index)*8px)] gap-2.5 focus-ring',
        'transition-[translate,opacity] duration-200 ease-appear',
        'data-starting-style:-translate-y-2 data-starting-style:opacity-0 data-ending-style:opacity-0 data-ending-style:duration-160 data-ending-style:ease-leave data-limited:opacity-0',
        border,
      )}
    >
      <Icon aria-hidden className={joinClassNames('mt-0.5 size-5 shrink-0', color)} strokeWidth={1.75} />
      <div className="min-w-0 flex-1">
        {/* The message is also what the toast is called. */}
        <Toast.Title
          render={<p />}
          className={joinClassNames('text-body-2 text-ink wrap-anywhere', !action && 'line-clamp-4')}
        >
          {item.description}
        </Toast.Title>
        {action && (
          <Toast.Close aria-hidden={false} className={TOAST_OPEN} onClick={action.run}>
            {action.label}
          </Toast.Close>
        )}
      </div>
      <Toast.Close
        aria-label={t('close')}
        // Hidden from screen readers by default, although the focus can get there.
        aria-hidden={false}
        className={TOAST_CLOSE}
      >
        <X aria-hidden strokeWidth={1.75} />
      </Toast.Close>
    </Toast.Root>
  )
}

/**
 * Has to be rendered beneath `Toast.Provider`, whose context `useToastManager` reads. The toast's
 * id as key keeps each item's element when others come or go.
 */
function ToastList(opener: Opener) {
  const { toasts } = Toast.useToastManager<ToastEntry['data']>()
  return toasts.map((item) => <ToastItem key={item.id} item={item} {...opener} />)
}

/**
 * Leaves out `toastManager`, because a different manager there would not be the one connected to
 * the host.
 */
type AppToasterProps = Opener & Omit<Toast.Provider.Props, 'children' | 'toastManager'>

/** Draws the toasts, once for the whole app. */
export function AppToaster({ onOpen, ...props }: AppToasterProps) {
  const { t } = useTranslation('notifications')
  // Runs once per mount, after the effects of `Toast.Provider` beneath it. What `connectToastHost`
  // returns goes to React as the effect's cleanup, so the braces can't be added without a
  // `return`.
  useEffect(() => connectToastHost(manager), [])
  // `onOpen` was taken out of `props` above, so the spread doesn't pass it to the provider. A
  // `timeout` from the caller replaces the default.
  return (
    <Toast.Provider timeout={DEFAULT_DURATION} {...props} toastManager={manager}>
      <Toast.Portal>
        <Toast.Viewport data-slot="toaster" aria-label={t('title')} className={TOASTS_PLACE}>
          <ToastList onOpen={onOpen} />
        </Toast.Viewport>
      </Toast.Portal>
    </Toast.Provider>
  )
}

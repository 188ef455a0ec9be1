/** Below the header, whose buttons stay free. */
export const TOASTS_PLACE =
  'fixed inset-x-3 top-[calc(var(--kavendo-safe-area-top)+var(--main-header-height)+8px)] z-100 mx-auto max-w-105'

/** Taps go through to the page, but for those on its buttons. */
export const TOAST_FRAME =
  'pointer-events-none flex items-start rounded-card border bg-surface py-3 ps-4 pe-1 shadow-toast'

export const TOAST_CLOSE =
  'pointer-events-auto -my-2.5 flex size-11 shrink-0 items-center justify-center rounded-control text-ink-3 focus-ring [&_svg]:size-4.5'

export const TOAST_OPEN =
  'pointer-events-auto -mx-2 -mb-2 h-11 rounded-control px-2 text-body-2 font-medium text-accent focus-ring'

import { createContext, type ReactNode, useContext } from 'react'
import { create } from 'zustand'

export type ToastType = 'success' | 'error' | 'warning' | 'info'
export type ToastKind = ToastType | 'loading'

export interface ToastOptions {
  /** Milliseconds on the screen. With 0 it stays until it is closed. */
  duration?: number
  /** A toast with the id of one that still shows replaces it. Without one, its words are its id. */
  id?: string
  /** The page that one tap on the toast opens. */
  opens?: string
  /** What else one tap on the toast does. */
  action?: { label: string; run: () => void }
}

export const DEFAULT_DURATION = 3000

export interface ToastEntry {
  id: string
  type: ToastKind
  description: string
  timeout: number
  data: Pick<ToastOptions, 'opens' | 'action'>
}

/** Draws the toasts. It comes after the first screen; until then they wait for it. */
export interface ToastHost {
  add: (toast: ToastEntry) => void
  close: (id?: string) => void
}

const useToastQueue = create<{ host: ToastHost | null; waiting: ToastEntry[] }>(() => ({ host: null, waiting: [] }))

export const useWaitingToasts = (): ToastEntry[] => useToastQueue(({ waiting }) => waiting)

function add(entry: ToastEntry): void {
  const { host, waiting } = useToastQueue.getState()
  if (host) host.add(entry)
  else useToastQueue.setState({ waiting: [...waiting.filter(({ id }) => id !== entry.id), entry] })
}

function dismiss(id?: string): void {
  const { host, waiting } = useToastQueue.getState()
  if (host) host.close(id)
  else useToastQueue.setState({ waiting: id ? waiting.filter((entry) => entry.id !== id) : [] })
}

/** The returned function ends it. */
export function connectToastHost(host: ToastHost): () => void {
  const { waiting } = useToastQueue.getState()
  useToastQueue.setState({ host, waiting: [] })
  for (const entry of waiting) host.add(entry)
  return () => useToastQueue.setState({ host: null })
}

const LONGEST_NAME = 28

/** A toast has few lines, short ones on a narrow phone: a long name would take the place of what is said about it. */
export const shortenName = (name: string): string =>
  name.length > LONGEST_NAME ? `${name.slice(0, LONGEST_NAME).trimEnd()}…` : name

const shortenQuotedNames = (message: string) =>
  message.replace(/«([^»]+)»/g, (_, name: string) => `«${shortenName(name)}»`)

function show(
  type: ToastKind,
  message: string,
  { duration = DEFAULT_DURATION, id = message, ...data }: ToastOptions = {},
): string {
  add({ id, type, description: shortenQuotedNames(message), timeout: duration, data })
  return id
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
  dismiss,
}

function showToast(message: string, type: ToastType = 'info', duration?: number) {
  const kind = type === 'success' || type === 'error' || type === 'warning' ? type : 'info'
  show(kind, message, { duration })
}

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
  if (!api) throw new Error('useToast must be used within a ToastProvider')
  return api
}

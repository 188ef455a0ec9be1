/*
 * Shows a button that asks for the install sheet, for as long as shouldShowPwaInstallStrip allows
 * it. The answer is read again when a media query changes or the app gets installed, and is
 * mirrored on the document for the styles. Pressing only sends a request, which PwaInstallPrompt
 * listens for.
 */
import { ChevronLeft, Download } from 'lucide-react'
import { useLayoutEffect, useSyncExternalStore } from 'react'
import { useTranslation } from 'react-i18next'
import { openPwaInstallPrompt, STANDALONE_QUERY, STRIP_QUERY, shouldShowPwaInstallStrip } from './pwa-install'

/** Set on the document while the strip shows: the styles make room for it. */
const PWA_INSTALL_STRIP_ATTRIBUTE = 'data-pwa-install-strip'

/**
 * Lives outside the component because React subscribes anew whenever it gets a different function.
 * One signal removes all three listeners.
 */
function subscribe(listener: () => void): () => void {
  const stop = new AbortController()
  for (const query of [STANDALONE_QUERY, STRIP_QUERY]) {
    matchMedia(query).addEventListener('change', listener, { signal: stop.signal })
  }
  window.addEventListener('appinstalled', listener, { signal: stop.signal })
  return () => stop.abort()
}

/**
 * The snapshot is a boolean, so an event that leaves the answer as it was causes no new render.
 */
export const usePwaInstallStripVisible = (): boolean => useSyncExternalStore(subscribe, shouldShowPwaInstallStrip)

/** One line above the tabs of a phone's browser. */
export function PwaInstallStrip() {
  const { t } = useTranslation('pwa')
  const isVisible = usePwaInstallStripVisible()
  // A layout effect runs before the paint, so the strip and the room for it appear together. The
  // cleanup gives the room back when the strip unmounts.
  useLayoutEffect(() => {
    document.documentElement.toggleAttribute(PWA_INSTALL_STRIP_ATTRIBUTE, isVisible)
    return () => document.documentElement.removeAttribute(PWA_INSTALL_STRIP_ATTRIBUTE)
  }, [isVisible])
  if (!isVisible) return null
  return (
    <button
      type="button"
      onClick={openPwaInstallPrompt}
      className="press-area flex h-(--kavendo-install-strip-height) w-full items-center gap-2 bg-accent-tint px-7 font-semibold text-accent-deep text-caption focus-ring focus-visible:-outline-offset-2 active:bg-accent-edge"
    >
      <Download aria-hidden className="size-4 shrink-0" strokeWidth={1.75} />
      <span className="min-w-0 flex-1 truncate text-start">{t('promptTitle')}</span>
      <ChevronLeft aria-hidden className="size-4 shrink-0" strokeWidth={1.75} />
    </button>
  )
}

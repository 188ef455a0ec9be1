const RELOAD_KEY = 'kavendo_release_reload'
const RELOAD_PAUSE_MS = 60_000

const holds = new Set<() => boolean>()
const isHeld = () => [...holds].some((hasWork) => hasWork())

/** The app does not start anew while there is work that would be lost with it. The returned function ends that. */
export function holdReloadWhile(hasWork: () => boolean): () => void {
  holds.add(hasWork)
  return () => holds.delete(hasWork)
}

/** Whether the host of the app itself answers; the page's policy allows a picture as the question. */
function isAppHostReachable(): Promise<boolean> {
  return new Promise((resolve) => {
    const picture = new Image()
    picture.onload = () => resolve(true)
    picture.onerror = () => resolve(false)
    picture.src = `/favicon.webp?${Date.now()}`
  })
}

/**
 * For code that could not be fetched. If the app's host answers all the same, the code belongs to an older release that
 * is no longer served, and the page starts anew with the current one. Should that not help, it is left alone for a
 * while.
 */
export async function reloadAfterRelease(): Promise<void> {
  // Asked twice: a write that ends meanwhile has yet to tell how, and another may have begun.
  if (isHeld() || !(await isAppHostReachable()) || isHeld()) return
  const lastReload = Number(sessionStorage.getItem(RELOAD_KEY))
  if (Date.now() - lastReload < RELOAD_PAUSE_MS) return
  sessionStorage.setItem(RELOAD_KEY, String(Date.now()))
  window.location.reload()
  // Nothing more is drawn from the old release.
  await new Promise(() => {})
}

/** For code that somebody waits for outside of a page or a late module: `await awaitedCode(import('./reader'))`. */
export async function awaitedCode<Module>(loading: Promise<Module>): Promise<Module> {
  try {
    return await loading
  } catch (error) {
    await reloadAfterRelease()
    throw error
  }
}

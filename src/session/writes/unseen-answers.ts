/** An answer, by the page that heard it. */
export interface Heard {
  heardAt: number
  /** When that page began to load. */
  heardBy: number
}

/** `timeOrigin` would be the same, but on a phone that has slept since the browser was opened it is hours off. */
const loadingBeganAt = Date.now() - performance.now()

const PAGES_KEY = 'kavendo.pages'
const KEPT_PAGES = 20

/** When this tab's latest pages began to load, this one the last. */
function listPages(): number[] {
  try {
    const stored: unknown = JSON.parse(sessionStorage.getItem(PAGES_KEY) ?? '[]')
    const earlier = Array.isArray(stored) ? stored.slice(1 - KEPT_PAGES) : []
    const pages = [...earlier, loadingBeganAt]
    sessionStorage.setItem(PAGES_KEY, JSON.stringify(pages))
    return pages
  } catch {
    return [loadingBeganAt]
  }
}

const pages = listPages()

export const hearNow = (): Heard => ({ heardAt: Date.now(), heardBy: loadingBeganAt })

/**
 * After a press on "reload" the old page goes on until the new one has come, and nobody sees what it still hears: it came
 * when the next page was loading already.
 */
export function isUnseen({ heardAt, heardBy }: Heard): boolean {
  const nextBeganAt = pages.find((beganAt) => beganAt > heardBy)
  return nextBeganAt !== undefined && heardAt >= nextBeganAt
}

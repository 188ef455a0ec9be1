/** An answer, by the page that heard it. */
export interface Heard {
  heardAt: number
  heardBy: number
}

/** A load of the app in this tab, known by when it began. */
interface PageLoad {
  beganAt: number
  leftAt?: number
}

const PAGES_KEY = 'kavendo.pages'
const KEPT_PAGES = 20
/** A lost line takes about so long to end a reload. */
const FAILED_RELOAD_MS = 60_000
/** Nobody looks at a page and loads it again sooner than that. */
const GLANCE_MS = 1000

function listPages(): PageLoad[] {
  try {
    const stored: unknown = JSON.parse(sessionStorage.getItem(PAGES_KEY) ?? '[]')
    return Array.isArray(stored) ? stored.slice(-KEPT_PAGES) : []
  } catch {
    return []
  }
}

function storePages(pages: PageLoad[]): void {
  try {
    sessionStorage.setItem(PAGES_KEY, JSON.stringify(pages))
  } catch {
    // Then no note outlives a reload either.
  }
}

function enter(beganAt: number): number {
  storePages([...listPages(), { beganAt }])
  return beganAt
}

/** `timeOrigin` would be the same, but on a phone that has slept since the browser was opened it is hours off. */
let thisPage = enter(Date.now() - performance.now())

globalThis.addEventListener?.('pagehide', () => {
  const leftAt = Date.now()
  storePages(listPages().map((page) => (page.beganAt === thisPage ? { ...page, leftAt } : page)))
})
globalThis.addEventListener?.('pageshow', ({ persisted }) => {
  if (persisted) thisPage = enter(Date.now())
})

export const hearNow = (): Heard => ({ heardAt: Date.now(), heardBy: thisPage })

/**
 * After a press on "reload" the old page goes on until the new one has come, and nobody sees what it still hears: it came
 * when the next page was loading already.
 */
export function isUnseen({ heardAt, heardBy }: Heard): boolean {
  const pages = listPages()
  const place = pages.findIndex(({ beganAt }) => beganAt === heardBy)
  const next = pages[place + 1]
  if (place < 0 || !next) return false
  const { leftAt = Infinity } = pages[place] ?? {}
  // The one in between has never run: the line was lost, and the browser said so in its place.
  const isOneMissing = next.beganAt > leftAt + GLANCE_MS
  return heardAt >= (isOneMissing ? leftAt - FAILED_RELOAD_MS : next.beganAt)
}

/** An answer, by the page that heard it. */
export interface Heard {
  heardAt: number
  heardBy: number
}

/** A load of the app in this tab, known by when it began. */
interface PageLoad {
  beganAt: number
  /** Later than that where the phone's Back has brought it back as it was. */
  cameAt: number
  /** Since when another app or tab stands in front of it. */
  hiddenFrom?: number
  /** When it was told that another page comes in its place. iPhones don't tell it. */
  endsFrom?: number
  leftAt?: number
}

const PAGES_KEY = 'kavendo.pages'
const KEPT_PAGES = 20
/** A lost line takes about so long to end a reload. */
const FAILED_RELOAD_MS = 10_000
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

/** `timeOrigin` would be the same, but on a phone that has slept since the browser was opened it is hours off. */
const thisPage = Date.now() - performance.now()

const enter = (cameAt: number): void =>
  storePages([...listPages().filter(({ beganAt }) => beganAt !== thisPage), { beganAt: thisPage, cameAt }])

const noteEnd = (end: Partial<PageLoad>): void =>
  storePages(listPages().map((page) => (page.beganAt === thisPage ? { ...page, ...end } : page)))

enter(thisPage)
globalThis.addEventListener?.('pageshow', ({ persisted }) => {
  if (persisted) enter(Date.now())
})
globalThis.document?.addEventListener('visibilitychange', () =>
  noteEnd({ hiddenFrom: document.visibilityState === 'hidden' ? Date.now() : undefined }),
)
globalThis.addEventListener?.('beforeunload', () => noteEnd({ endsFrom: Date.now() }))
globalThis.addEventListener?.('pagehide', () => noteEnd({ leftAt: Date.now() }))

export const hearNow = (): Heard => ({ heardAt: Date.now(), heardBy: thisPage })

function isUnseen({ heardAt, heardBy }: Heard): boolean {
  const pages = listPages()
  const place = pages.findIndex(({ beganAt }) => beganAt === heardBy)
  const [page, next] = place < 0 ? [] : pages.slice(place)
  if (!page || !next) return false
  const { hiddenFrom = Infinity, endsFrom, leftAt = Infinity } = page
  if (heardAt >= hiddenFrom) return true
  // A page may also be told so and stay, as after a tap on a phone number.
  if (endsFrom && page.leftAt) return heardAt >= endsFrom
  // Whatever came in between was not the app: the browser's word that the line is lost, or another site.
  const isOneMissing = next.cameAt > leftAt + GLANCE_MS
  return heardAt >= (isOneMissing ? leftAt - FAILED_RELOAD_MS : next.cameAt)
}

/** After a press on "reload" the old page goes on until the new one has come, and nobody sees what it still hears. */
export const isSeen = (answer: Heard | undefined): boolean => answer !== undefined && !isUnseen(answer)

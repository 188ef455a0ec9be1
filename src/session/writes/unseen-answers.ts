/** An answer, by the page that heard it. */
export interface Heard {
  heardAt: number
  heardBy: number
}

/** This load of the app, known by when it began. `timeOrigin` is hours off on a phone that has slept since. */
export const thisPage = Date.now() - performance.now()

/**
 * After a press on "reload" the old page goes on until the new one has come, and nobody sees what it still hears. On a
 * lost line that is the browser's word of it, so long before this page begins.
 */
const UNSEEN_MS = 10_000

export const hearNow = (): Heard => ({ heardAt: Date.now(), heardBy: thisPage })

export const isSeen = (answer: Heard | undefined): boolean =>
  answer !== undefined && (answer.heardBy === thisPage || answer.heardAt < thisPage - UNSEEN_MS)

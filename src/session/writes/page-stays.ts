/** A slow line takes so long to bring the page again. If it stays after all, a write that is just answered waits. */
const RELOAD_LASTS_MS = 10_000

let staying = Promise.resolve()

/**
 * After a press on "reload" the old page goes on until the new one has come, and nobody sees what it still hears. So
 * whatever tells the next page of an unanswered write waits for this before it goes.
 */
export const untilPageStays = (): Promise<void> => staying

globalThis.addEventListener?.('beforeunload', () => {
  staying = new Promise((resolve) => setTimeout(resolve, RELOAD_LASTS_MS))
})

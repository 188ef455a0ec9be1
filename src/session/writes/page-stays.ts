const LONGEST_MS = 10_000

let staying = Promise.resolve()

/**
 * After a press on "reload" the old page goes on until the new one has come, and nobody sees what it still hears. So
 * whatever tells the next page of an unanswered write waits for this before it goes. A link to the phone's own apps
 * looks the same from here: the page then stays, and her next touch shows it.
 */
export const untilPageStays = (): Promise<void> => staying

globalThis.addEventListener?.('beforeunload', () => {
  staying = new Promise((resolve) => {
    setTimeout(resolve, LONGEST_MS)
    addEventListener('pointerdown', () => resolve(), { once: true, capture: true })
  })
})

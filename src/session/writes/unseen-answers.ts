/** When the page last began to go. It may have stayed: browsers say the same of a tap on a phone number. */
let leftAt = 0
globalThis.window?.addEventListener('beforeunload', () => {
  leftAt = Date.now()
})

/** After a press on "reload" the old page goes on until the new one has come, and nobody sees what it still hears. */
export const isAnswerUnseen = (pressedAt: number): boolean => leftAt >= pressedAt

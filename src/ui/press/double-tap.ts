import { afterPress } from './after-press'

/** A tap that comes so soon after the last one, and within a finger's width of it, is the second half of a double tap. */
export const DOUBLE_TAP_MS = 500
const FINGER_PX = 40
/** So soon after a sheet has shown, a tap in the place of the last one is one, too: it was meant for the page. */
const SHEET_UNSEEN_MS = 250
/** People who saw nothing happen tap again up to a second later. What books or removes for good takes no such tap. */
export const UNREAD_MS = 1100
/** A phone that takes longer to show a sheet lets them do so. On a quicker one they answer what they have read. */
const SLOW_SHEET_MS = 150

let sheetShownAt = Number.NEGATIVE_INFINITY

/** A slow phone shows a sheet late, and people tap once more on the page that they still see. */
export function noteSheetOpening(): void {
  // Not yet: such a tap may have waited in the queue, and comes before the sheet is painted.
  sheetShownAt = Number.POSITIVE_INFINITY
  afterPress(() => {
    sheetShownAt = performance.now()
  })
}

const THINGS = 'a, button, input, textarea, label, [role=button], [role=switch], [role=checkbox], [role=option]'
/** Pressed again, these switch back. A calendar's days are left out: pressed twice, a day is a range of its own. */
const SWITCHES = 'label, [role=switch], [role=checkbox], [aria-expanded], [aria-pressed]:not([data-day])'

/** What is pressed, with the words that say what it does. */
function findPressed({ target, timeStamp: at }: Event) {
  const thing = target instanceof Element ? target.closest(THINGS) : null
  return { thing, words: thing && (thing.getAttribute('aria-label') ?? thing.textContent), at }
}

function refuse(event: Event) {
  event.preventDefault()
  event.stopImmediatePropagation()
}

/**
 * The second half of a double tap counts only for the very thing that the first half has pressed, with the same words on
 * it, and switches nothing back. Every other tap counts, at any pace, and so does every key.
 */
export function refuseDoubleTaps(): void {
  let isMouse = false
  let last = { at: Number.NEGATIVE_INFINITY, x: 0, y: 0 }
  let first: ReturnType<typeof findPressed> = { thing: null, words: null, at: last.at }
  let isRefused = false

  const isSecondHalf = ({ detail, timeStamp: at, clientX: x, clientY: y }: MouseEvent, thing: Element | null) => {
    const isSlow = sheetShownAt - first.at > SLOW_SHEET_MS
    const unseenFor = isSlow && thing?.matches('[data-final]') ? UNREAD_MS : SHEET_UNSEEN_MS
    const isSoon = at - last.at < DOUBLE_TAP_MS || at - sheetShownAt < unseenFor
    const isNear = isSoon && Math.hypot(x - last.x, y - last.y) <= FINGER_PX
    last = { at, x, y }
    // How quick a double click is, each desk has settled for itself.
    return isMouse ? detail > 1 : isNear
  }
  const onPress = (event: MouseEvent) => {
    const { thing, words, at } = findPressed(event)
    isRefused = isSecondHalf(event, thing)
    // A third tap is compared with the first one, too.
    if (!isRefused) first = { thing, words, at }
    else if (thing === first.thing && words === first.words) isRefused = thing?.matches(SWITCHES) === true
    if (isRefused) refuse(event)
  }

  window.addEventListener('pointerdown', ({ pointerType }) => (isMouse = pointerType === 'mouse'), true)
  window.addEventListener('mousedown', onPress, true)
  // Keys and programs click, too, with a detail of 0.
  window.addEventListener('click', (event) => isRefused && event.detail > 0 && refuse(event), true)
}

/** A tap that comes so soon after the last one, and within a finger's width of it, is the second half of a double tap. */
const DOUBLE_TAP_MS = 500
const FINGER_PX = 40

const THINGS = 'a, button, input, textarea, label, [role=button], [role=switch], [role=checkbox], [role=option]'
/** Pressed again, these switch back. A calendar's days are left out: pressed twice, a day is a range of its own. */
const SWITCHES = 'label, [role=switch], [role=checkbox], [aria-expanded], [aria-pressed]:not([data-day])'

/** What is pressed, with the words that say what it does. */
function findPressed({ target }: Event) {
  const thing = target instanceof Element ? target.closest(THINGS) : null
  return { thing, words: thing && (thing.getAttribute('aria-label') ?? thing.textContent) }
}

/**
 * The second half of a double tap counts only for the very thing that the first half has pressed, with the same words on
 * it, and switches nothing back. Every other tap counts, at any pace, and so does every key.
 */
export function refuseDoubleTaps(): void {
  let isMouse = false
  let last: MouseEvent | undefined
  let first: ReturnType<typeof findPressed> | undefined
  let isRefused = false

  const isSecondHalf = (event: MouseEvent) => {
    // How quick a double click is, each desk has settled for itself.
    if (isMouse) return event.detail > 1
    if (!last) return false
    const way = Math.max(Math.abs(event.clientX - last.clientX), Math.abs(event.clientY - last.clientY))
    return way <= FINGER_PX && event.timeStamp - last.timeStamp < DOUBLE_TAP_MS
  }
  const refuse = (event: Event) => {
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  const listen = <Type extends 'pointerdown' | 'mousedown' | 'click'>(
    type: Type,
    listener: (event: WindowEventMap[Type]) => void,
  ) => window.addEventListener(type, listener, { capture: true })

  listen('pointerdown', ({ pointerType }) => {
    isMouse = pointerType === 'mouse'
  })
  listen('mousedown', (event) => {
    const pressed = findPressed(event)
    // A third tap is compared with the first one, too.
    if (!isSecondHalf(event)) first = pressed
    const isSame = pressed.thing === first?.thing && pressed.words === first?.words
    isRefused = pressed !== first && (!isSame || pressed.thing?.matches(SWITCHES) === true)
    last = event
    if (isRefused) refuse(event)
  })
  listen('click', (event) => {
    // Keys and programs click, too.
    if (isRefused && event.detail > 0) refuse(event)
  })
}

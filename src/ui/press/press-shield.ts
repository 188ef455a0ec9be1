import { useLayoutEffect } from 'react'
import { joinClassNames } from '@/shared/class-names'

/** Longer than most double taps, shorter than reading a question. */
export const SHIELD_MS = 400
/** So long after a finger's first tap even a slow one is over. */
const SLOW_DOUBLE_TAP_MS = 700

export interface Place {
  x: number
  y: number
}

interface ShieldOptions {
  /** Covers what a finger there can reach, and not the whole screen. */
  at?: Place
  forMs?: number
}

/** Half the width of what a finger covers, and of the way between the two halves of a double tap. */
export const REACH_PX = 40

export const isShield = (element: Element): boolean => element.matches('[data-slot=press-shield]')

/** While the whole screen is covered, everything changes. */
export const isScreenShielded = (): boolean => document.querySelector('[data-slot=press-shield].inset-0') !== null

/** The pane lets fingers through, so their taps have to be refused one by one. */
export const isRefusingTaps = (): boolean =>
  document.querySelector('[data-slot=press-shield].pointer-events-none') !== null

let isTouched = false
let pressedAt = 0

/** Tells whether a finger is at work, or a mouse, and since when. */
export const notePress = ({ pointerType, timeStamp }: PointerEvent): void => {
  isTouched = pointerType === 'touch'
  pressedAt = timeStamp
}

const getShieldTime = (): number =>
  isTouched ? Math.max(SHIELD_MS, pressedAt + SLOW_DOUBLE_TAP_MS - performance.now()) : SHIELD_MS

/**
 * Lays a clear pane over everything, so that the second half of a double tap meets nothing. A finger reaches through
 * the one over the whole screen: its taps are refused, but it can scroll, or drag a sheet that still slides. The
 * returned function takes the pane away early.
 */
export function raiseShield({ at, forMs = getShieldTime() }: ShieldOptions = {}): () => void {
  const shield = document.createElement('div')
  shield.dataset.slot = 'press-shield'
  shield.className = joinClassNames(
    'fixed z-60 select-none',
    !at && 'inset-0',
    !at && isTouched && 'pointer-events-none',
  )
  if (at) {
    const [left, top, size] = [at.x - REACH_PX, at.y - REACH_PX, 2 * REACH_PX].map((length) => `${length}px`)
    Object.assign(shield.style, { left, top, width: size, height: size })
  }
  // A field that the sheet has just focused keeps the caret.
  shield.addEventListener('mousedown', (event) => event.preventDefault())
  // The browser lays its own dialog, the menu, over all else.
  const top = document.querySelector('dialog:modal') ?? document.body
  top.append(shield)

  // An animation counts from the first frame that is drawn, however long a slow phone takes to get there.
  const stand = shield.animate(null, forMs)
  stand.onfinish = () => shield.remove()
  // A press that began on the shield ends on it, or letting go would click what lies beneath. Captured, it does so
  // also when a mouse is dragged away or let go outside the window.
  shield.onpointerdown = ({ pointerId }) => {
    shield.setPointerCapture(pointerId)
    stand.pause()
  }
  // The next tap of a burst may follow. A mouse is held up no longer, and whoever scrolls taps no more.
  shield.onpointerup = () => {
    if (isTouched) stand.currentTime = Math.min(Number(stand.currentTime), forMs - SHIELD_MS)
  }
  shield.onlostpointercapture = () => stand.play()
  return () => shield.remove()
}

/** No pane that stands now does so for longer than a double tap takes. */
export function endHaste(): void {
  for (const shield of document.querySelectorAll('[data-slot=press-shield]')) {
    for (const stand of shield.getAnimations()) stand.effect?.updateTiming({ duration: SHIELD_MS })
  }
}

/**
 * The second half of a double tap must not answer what the first half brought up: no press is taken for a moment once
 * `step` is truthy, and again whenever it changes. Keys are not held up. Every sheet and dialog does this on opening;
 * one that puts a new question in the old one's place calls it itself: `usePressShield(open && step)`.
 */
export function usePressShield(step: string | number | boolean | null | undefined): void {
  useLayoutEffect(() => (step ? raiseShield() : undefined), [step])
}

/** Nor may it go through a sheet on its way out to the page behind. */
export function useSheetShield(isShown: boolean): void {
  useLayoutEffect(() => {
    if (!isShown) return
    const lower = raiseShield()
    return () => {
      lower()
      // A mouse is elsewhere in no time; where it rests, `guardPresses` stands.
      if (isTouched) raiseShield()
    }
  }, [isShown])
}

import { useLayoutEffect } from 'react'
import { joinClassNames } from '@/shared/class-names'

/** Longer than a double tap, shorter than reading a question. */
const SHIELD_MS = 400

/**
 * Lays a clear pane over everything, so that the second half of a double tap meets nothing. The returned function takes
 * it away early. For a press that leads to another page, which may be scrolled at once: `scrolls`.
 */
export function raiseShield({ scrolls = false } = {}): () => void {
  const shield = document.createElement('div')
  shield.dataset.slot = 'press-shield'
  shield.className = joinClassNames('fixed inset-0 z-60 select-none', !scrolls && 'touch-none')
  // A field that the sheet has just focused keeps the caret.
  shield.addEventListener('mousedown', (event) => event.preventDefault())
  document.body.append(shield)

  // An animation counts from the first frame that is drawn, however long a slow phone takes to get there.
  const stand = shield.animate(null, SHIELD_MS)
  stand.onfinish = () => shield.remove()
  // A press that began on the shield ends on it, or letting go would click what lies beneath.
  shield.onpointerdown = () => stand.pause()
  shield.onpointerup = () => stand.play()
  shield.onpointercancel = () => stand.play()
  return () => shield.remove()
}

/**
 * The second half of a double tap must not answer what the first half brought up: no press is taken for a moment once
 * `step` is truthy, and again whenever it changes. Keys are not held up. Every sheet and dialog does this on opening;
 * one that puts a new question in the old one's place calls it itself: `usePressShield(open && step)`.
 */
export function usePressShield(step: string | number | boolean | null | undefined): void {
  useLayoutEffect(() => (step ? raiseShield() : undefined), [step])
}

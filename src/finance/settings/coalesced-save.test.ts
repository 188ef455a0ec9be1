/*
 * Plays scripts of choices and save results against createCoalescedSave and compares what was
 * sent. In 'B C D stored stored', C is replaced by D while B is running, so only B and D go out.
 */
import { expect, test } from 'vitest'
import { createCoalescedSave } from './coalesced-save'

const ENDS = {
  stored: null,
  refused: { message: 'no', code: null, unknown: false, conflict: false },
  lost: { message: '', code: null, unknown: true, conflict: false },
}

const isEnd = (step: string): step is keyof typeof ENDS => step in ENDS

// The service holds A. A letter is a value that is chosen, a word is how the running save ends.
test.each([
  ['A', ''],
  ['B stored B', 'B'],
  ['B C D stored stored', 'B D'],
  ['B B stored', 'B'],
  ['B A stored', 'B A'],
  ['B A refused', 'B'],
  ['B refused B', 'B B'],
  ['B A lost', 'B A'],
  ['B lost A stored A', 'B A'],
  ['B lost C refused A', 'B C A'],
])('after "%s" it has sent "%s"', async (steps, expected) => {
  const sent: string[] = []
  let end = (_name: keyof typeof ENDS) => {}
  const send = async (value: string) => {
    sent.push(value)
    return ENDS[await new Promise<keyof typeof ENDS>((resolve) => (end = resolve))]
  }
  const save = createCoalescedSave<string>(send, Object.is, 'A')
  // Not awaited: save settles only after a later step has ended it.
  const play = (step: string) => (isEnd(step) ? end(step) : void save(step))
  for (const step of steps.split(' ')) {
    play(step)
    // A timer fires after the pending promise callbacks, so a follow-up save has set its own end
    // before the next step.
    await new Promise((settled) => setTimeout(settled))
  }
  expect(sent.join(' ')).toBe(expected)
})

/*
 * Drives the survey's autosave with fake timers and a `send` that is answered by hand, to check
 * when a body goes out, what it holds and what becomes of edits made meanwhile. Each test opens a
 * form of its own and reads the bodies from `sent`. A save stays under way until `answer` is
 * called, and until then further changes only mark that one more is due.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { SurveySettings } from '@/shared/lib/api/openapi/records/feedback'
import {
  createSurveyAutosave,
  FEEDBACK_SETTINGS_AUTOSAVE_DELAY_MS as PAUSE,
  snapSmsDelayMinutes,
} from './survey-autosave'

const STORED = { isEnabled: true, apologyMessage: 'ببخشید', smsDelayMinutes: 30, managerAlertSmsEnabled: false }

function open(stored = STORED) {
  const sent: SurveySettings[] = []
  // Each request puts its own resolver here, so `answer` reaches the latest one; before the first
  // request it settles nothing.
  let settle = (_isStored: boolean) => {}
  const form = createSurveyAutosave(stored, (body) => {
    sent.push(body)
    return new Promise((resolve) => {
      settle = resolve
    })
  })
  const answer = async (isStored = true) => {
    settle(isStored)
    // Advancing by nothing lets the awaiting save run on, including the follow-up request it may
    // start.
    await vi.advanceTimersByTimeAsync(0)
  }
  return { form, sent, answer }
}

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a stored delay becomes the nearest that can be chosen', () => {
  // 15 is as near to 0 as to 30, and a tie keeps the shorter. Comparisons with NaN are false, so
  // it stays at 0.
  expect([15, 16, 45, 1000, null, Number.NaN].map(snapSmsDelayMinutes)).toEqual([0, 30, 30, 60, 0, 0])
})

test('opening sends nothing; a snapped delay goes with the next change', async () => {
  const stored = { ...STORED, smsDelayMinutes: 45 }
  const { form, sent } = open(stored)
  // 45 is snapped to 30 both in the values and in what counts as saved, so the two don't differ
  // and no save is due.
  form.takeOver(stored)
  await vi.runAllTimersAsync()
  expect(sent).toEqual([])
  form.choose({ isEnabled: false })
  expect(sent).toEqual([{ ...STORED, isEnabled: false }])
})

test('typing is sent once after a pause, or at once with a switch', async () => {
  const { form, sent, answer } = open()
  form.typeApology('م')
  vi.advanceTimersByTime(PAUSE - 1)
  form.typeApology('متأسفیم')
  // Typing again restarts the pause: twice 599 ms go by and nothing is sent until one more has
  // passed.
  vi.advanceTimersByTime(PAUSE - 1)
  expect(sent).toEqual([])
  vi.advanceTimersByTime(1)
  await answer()

  form.typeApology('متأسفیم.')
  // A switch sends all the values, the typed apology included. When the pause ends later, nothing
  // differs any more and no third body follows.
  form.choose({ managerAlertSmsEnabled: true })
  await answer()
  await vi.runAllTimersAsync()
  expect(sent).toEqual([
    { ...STORED, apologyMessage: 'متأسفیم' },
    { ...STORED, apologyMessage: 'متأسفیم.', managerAlertSmsEnabled: true },
  ])
})

test('changes during a save lead to exactly one more', async () => {
  const { form, sent, answer } = open()
  form.choose({ smsDelayMinutes: 0 })
  form.choose({ isEnabled: false })
  form.choose({ managerAlertSmsEnabled: true })
  await answer()
  // The second save fails and isn't repeated by itself: only a change made while it was under way
  // would start another.
  await answer(false)
  expect(sent.slice(1)).toEqual([{ ...STORED, smsDelayMinutes: 0, isEnabled: false, managerAlertSmsEnabled: true }])
})

test('an apology that is too long holds back only itself', async () => {
  const { form, sent, answer } = open()
  form.typeApology('آ'.repeat(1001))
  // The overlong text is swapped for the saved one, which leaves a body equal to what is saved, so
  // nothing goes out.
  await vi.runAllTimersAsync()
  form.choose({ isEnabled: false })
  await answer()
  // The long text still differs from what is saved, so it counts as an edit and the stored values
  // don't replace it.
  form.takeOver({ ...STORED, isEnabled: false })
  expect(sent).toEqual([{ ...STORED, isEnabled: false }])
  expect(form.values.getState().apologyMessage).toHaveLength(1001)

  form.typeApology('آ'.repeat(1000))
  await vi.runAllTimersAsync()
  expect(sent[1]?.apologyMessage).toHaveLength(1000)
})

test('after a failed save the switch stays, and turning it back is sent: the save may have been stored', async () => {
  const { form, sent, answer } = open({ ...STORED, isEnabled: false })
  form.choose({ isEnabled: true })
  await answer(false)
  expect(form.values.getState().isEnabled).toBe(true)
  // Off is also what was last known to be saved, so without the doubt left by the failure this
  // change would look like none.
  form.choose({ isEnabled: false })
  expect(sent.map(({ isEnabled }) => isEnabled)).toEqual([true, false])
})

test("a colleague's change shows, but not over what is being typed", () => {
  const { form } = open()
  form.takeOver({ ...STORED, smsDelayMinutes: 60 })
  expect(form.values.getState().smsDelayMinutes).toBe(60)
  form.typeApology('متأسفیم')
  // The typed apology hasn't been sent yet, so the form has edits and keeps its values.
  form.takeOver({ ...STORED, apologyMessage: 'پوزش' })
  expect(form.values.getState().apologyMessage).toBe('متأسفیم')
})

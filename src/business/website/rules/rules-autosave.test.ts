/*
 * Runs the rules' autosave on fake timers against a service that answers late. The tests type into
 * fields, leave them and move the clock, then look at what was written and which edits are still
 * in the draft.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type BookingRulesFormValues, DEFAULT_BOOKING_RULES as usual } from './booking-rules'
import { createRulesAutosave } from './rules-autosave'

/**
 * Longer than the 600 ms between two edits, so that a second save can come due while the first
 * write is still unanswered.
 */
const ANSWER_MS = 2000
const wait = vi.advanceTimersByTimeAsync
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function open() {
  let stored = usual
  const write = vi.fn(async (rules: BookingRulesFormValues) => {
    await new Promise((resolve) => setTimeout(resolve, ANSWER_MS))
    // The stored rules change only with the answer, so a read before that still gets the old ones.
    stored = rules
  })
  const onFailed = vi.fn()
  const form = createRulesAutosave({ read: () => stored, write, onFailed })
  const type = (name: 'minAdvanceHours' | 'maxAdvanceDays', value: number) => {
    form.enterField(name)
    form.change(name, value)
  }
  return { ...form, type, write, onFailed, sent: () => write.mock.calls.flat() }
}

test('changes that follow each other closely are one write, and no change is none', async () => {
  const form = open()
  form.type('minAdvanceHours', 0)
  form.leaveField()
  // The delay of 550 ms has run out here, but the 0 equals the stored value, so that save writes
  // nothing. The next pause of 500 ms is too short, and the switch starts the delay anew: 12 and
  // true go together.
  await wait(600)
  form.type('minAdvanceHours', 12)
  form.leaveField()
  await wait(500)
  form.change('allowSelectStaff', true)
  form.scheduleRulesSave()
  await wait(5000)
  expect(form.sent()).toEqual([{ ...usual, minAdvanceHours: 12, allowSelectStaff: true }])
  expect(form.draft.getState().edits).toEqual({})
})

test('a half-typed field is neither sent nor reset, and goes when the page is left', async () => {
  const form = open()
  form.type('minAdvanceHours', 24)
  form.leaveField()
  form.type('maxAdvanceDays', 6)
  await wait(5000)
  expect(form.draft.getState().edits).toEqual({ maxAdvanceDays: 6 })
  form.type('maxAdvanceDays', 60)
  form.leavePage()
  // No delay has to pass, since leavePage saves at once. The first write carried the stored 30 in
  // place of the 6, because that field still had the focus.
  await wait(0)
  expect(form.sent()).toMatchObject([{ maxAdvanceDays: 30 }, { minAdvanceHours: 24, maxAdvanceDays: 60 }])
})

test('a change that is taken back while it is on its way is taken back at the service too', async () => {
  const form = open()
  for (const hours of [24, 0]) {
    form.type('minAdvanceHours', hours)
    form.leaveField()
    // The first write starts at 550 ms and is answered at 2550; the second save comes due at 1150
    // and waits for that answer. Compared any earlier, 0 would equal the stored value and the
    // service would be left with 24.
    await wait(600)
  }
  await wait(5000)
  expect(form.sent()).toMatchObject([{ minAdvanceHours: 24 }, { minAdvanceHours: 0 }])
})

test('a failed save is told and keeps what was entered', async () => {
  const form = open()
  form.write.mockRejectedValueOnce(new Error('refused'))
  form.type('maxAdvanceDays', 7)
  form.leaveField()
  await wait(5000)
  expect(form.draft.getState().edits).toEqual({ maxAdvanceDays: 7 })
  expect(form.onFailed).toHaveBeenCalledOnce()
})

test.each([
  ['minAdvanceHours', 200, 'حداکثر ۱۶۸ ساعت (۷ روز)'],
  ['minAdvanceHours', -1, 'حداقل ۰ ساعت'],
  ['maxAdvanceDays', 0, 'حداقل ۱ روز'],
  ['maxAdvanceDays', 366, 'حداکثر ۳۶۵ روز'],
  ['maxAdvanceDays', 1.5, 'یک عدد صحیح وارد کنید.'],
  ['maxAdvanceDays', Number.NaN, 'یک عدد صحیح وارد کنید.'],
] as const)('%s of %d gets a message and is not sent', async (name, value, message) => {
  const form = open()
  form.type(name, value)
  form.leaveField()
  await wait(5000)
  expect(form.draft.getState().messages).toEqual({ [name]: message })
  expect(form.sent()).toEqual([])
})

/*
 * Sends money writes that succeed, are refused or get no answer, and checks what the next attempt
 * does: reuse the key, take a new one, or send nothing and throw `UnsettledIntent`. Single intents
 * go through `makeWrite`, which records what was sent; whole forms go through `typedOnce`, with a
 * rule for when two of them may be the same entry. Open intents are remembered at module level and
 * outlive a test, so a new test needs a random business id or an operation name of its own. Steps
 * within a test build on each other, so their order matters.
 */
import { AxiosError, AxiosHeaders } from 'axios'
import { afterEach, expect, test, vi } from 'vitest'
import { salonFinanceApi } from '@/session/operations'
import { forgetUnansweredWrites } from '@/session/writes/press-notes'
import * as unseenAnswers from '@/session/writes/unseen-answers'
import { CONNECTION_ERROR_MESSAGE } from '@/shared/lib/api/api-errors'
import { randomUuid } from '@/shared/random-uuid'
import { beginNextSession } from '@/shared/token-store'
import { createStaffPayout } from './calls'
import { toFinanceFailure } from './failure'
import { type FinanceIntent, type IntentChoice, intentStorageKey, runIdempotent, UnsettledIntent } from './idempotency'
import { typedOnce } from './typed-forms'

// Otherwise a stubbed storage or a clock moved by 31 minutes would carry over into the next test.
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

/**
 * It has no `response`, which is what makes `toFinanceFailure` call the outcome unknown.
 */
const lost = () => new AxiosError('Network Error', AxiosError.ERR_NETWORK)
function refusal(status: number, data: unknown = {}) {
  const config = { headers: new AxiosHeaders() }
  return new AxiosError('Refused', '', config, null, { status, data, statusText: '', headers: {}, config })
}

/** One write that nobody has sent before. Each attempt ends with the given error, or succeeds. */
function makeWrite() {
  // The id is part of the storage slot, so intents left open by another test are not found here.
  const businessId = randomUuid()
  const sent: FinanceIntent[] = []
  const attempt = (error?: Error, choice?: IntentChoice): Promise<unknown> => {
    const write = async (intent: FinanceIntent) => {
      // Noted before the throw, so that attempts without an answer count as sent too.
      sent.push(intent)
      if (error) throw error
    }
    // A rejection becomes the result, so a test can await a failing attempt and go on to the next.
    return runIdempotent(businessId, 'receipt.apply', { amountRials: 10 }, write, choice).catch((thrown) => thrown)
  }
  /** The attempts' intents, numbered as they first came. */
  const intents = () => sent.map(({ key }) => [...new Set(sent.map((one) => one.key))].indexOf(key) + 1)
  return { attempt, intents, sent }
}

// In the plain 409 case the inner message is empty but not null, so `??` keeps it and the outer
// text is not used.
test.each<[string, Error, object]>([
  ['no answer', lost(), { unknown: true, conflict: false, message: '' }],
  ['an answer without data', new Error('missing'), { unknown: true }],
  ['408', refusal(408), { unknown: true }],
  ['503', refusal(503), { unknown: true }],
  ['429', refusal(429), { unknown: false, conflict: false, message: CONNECTION_ERROR_MESSAGE }],
  ['422', refusal(422, { message: 'نه', errorCode: 'X' }), { unknown: false, message: 'نه', code: 'X' }],
  ['409', refusal(409, { message: 'نه', error: { message: '' } }), { unknown: false, conflict: true, message: '' }],
  [
    'a key at work',
    refusal(409, { error: { code: 'SALON_FINANCE_IDEMPOTENCY_IN_PROGRESS' } }),
    { unknown: true, conflict: true },
  ],
])('the failure of %s', (_, error, failure) => {
  expect(toFinanceFailure(error)).toMatchObject(failure)
})

test('equal writes share their slot, whatever the order of their members', async () => {
  const slot = await intentStorageKey('b', 'op', { a: 1, b: [{ c: 2, d: 3 }] })
  expect(slot).toMatch(/^kavendo:finance:intent:[0-9a-f]{64}$/)
  // `hashKey` sorts the members, and JSON leaves out an undefined one. A null is written out, so
  // it gives another slot below.
  expect(await intentStorageKey('b', 'op', { b: [{ d: 3, c: 2 }], e: undefined, a: 1 })).toBe(slot)
  expect(await intentStorageKey('b', 'op', { a: 1, b: [{ c: 2, d: 3 }], e: null })).not.toBe(slot)
  expect(await intentStorageKey('other', 'op', { a: 1, b: [{ c: 2, d: 3 }] })).not.toBe(slot)
})

// An undefined end is a success. The numbers are the keys used: in the last row the 429, 401 and
// 403 each meet an earlier intent, so the outcome stays open and all five attempts go out under
// key 1.
test.each<[string, (Error | undefined)[], number[]]>([
  ['a success ends the intent', [undefined, undefined], [1, 2]],
  ['a refusal ends it', [lost(), refusal(422), undefined], [1, 1, 2]],
  ['a first attempt that is turned away ends it', [refusal(429), undefined], [1, 2]],
  [
    'a retry that is turned away does not',
    [lost(), refusal(429), refusal(401), refusal(403), undefined],
    [1, 1, 1, 1, 1],
  ],
])('%s, also without a session storage', async (_, ends, expected) => {
  const { attempt, intents } = makeWrite()
  for (const end of ends) await attempt(end)
  expect(intents()).toEqual(expected)
})

test('a form is asked about an intent that it did not start, and sends nothing until it has chosen', async () => {
  const { attempt, intents, sent } = makeWrite()
  await attempt(lost(), 'ask')
  expect(await attempt(undefined, 'ask')).toEqual(
    new UnsettledIntent(sent[0] ?? { key: '', startedAt: '' }, { amountRials: 10 }),
  )
  // Goes out under key 2 and gets no answer either; key 1 is kept behind it as its `earlier`.
  await attempt(lost(), 'separate')
  // Without a choice this retries the newest open intent, key 2. Its success removes that one and
  // leaves key 1.
  await attempt()
  // The second is settled, and the first still isn't.
  expect(await attempt(undefined, 'ask')).toBeInstanceOf(UnsettledIntent)
  await attempt(undefined, sent[0])
  await attempt(undefined, 'ask')
  // Nobody knows of the first any more; taken over once again, it must still not become a new one.
  await attempt(undefined, sent[0])
  // The two attempts that threw `UnsettledIntent` are missing here, since they never reached the
  // write.
  expect(intents()).toEqual([1, 2, 2, 1, 3, 1])
})

test('an entry without an answer is asked about for half an hour after it was told apart from the next one', async () => {
  const { attempt, intents } = makeWrite()
  await attempt(lost(), 'ask')
  // Nobody has told the entry apart yet, so it has no `toldApartAt` and does not expire, however
  // late it is.
  vi.setSystemTime(Date.now() + 31 * 60_000)
  expect(await attempt(undefined, 'ask')).toBeInstanceOf(UnsettledIntent)
  // This sets `toldApartAt` on the first intent, and only from here does its half hour run.
  await attempt(undefined, 'separate')
  expect(await attempt(undefined, 'ask')).toBeInstanceOf(UnsettledIntent)
  vi.setSystemTime(Date.now() + 31 * 60_000)
  // 31 minutes exceed the 30 allowed, so the first intent is dropped on reading and a third key is
  // made.
  await attempt(undefined, 'ask')
  expect(intents()).toEqual([1, 2, 3])
})

test('after an equal one was booked, an entry that was told apart from it is asked about only where it is typed again', async () => {
  const visit = typedOnce<{ service: string }>('invoice.walkin', (earlier, later) => earlier.service === later.service)
  const salon = randomUuid()
  const type = (service: string, choice: IntentChoice, error?: Error) =>
    visit(salon, { service }, () => (error ? Promise.reject(error) : Promise.resolve('booked')), choice).catch(
      (thrown) => thrown,
    )
  await type('haircut', 'ask', lost())
  expect(await type('haircut', 'ask')).toBeInstanceOf(UnsettledIntent)
  expect(await type('haircut', 'separate')).toBe('booked')
  // Another service does not match the rule given to `typedOnce`, so the open haircut does not
  // hold it up.
  expect(await type('manicure', 'ask')).toBe('booked')
  expect(await type('haircut', 'ask')).toBeInstanceOf(UnsettledIntent)
  expect(await type('haircut', 'separate')).toBe('booked')
  // The half hour counts from the first time the haircut was told apart: `tellApart` keeps a time
  // that is already set.
  vi.setSystemTime(Date.now() + 31 * 60_000)
  expect(await type('haircut', 'ask')).toBe('booked')
})

function stubStorage() {
  const stored: Record<string, string> = {}
  const methods = { getItem: (key: string) => stored[key] ?? null, removeItem: (key: string) => delete stored[key] }
  const setItem = (key: string, value: string) => Object.assign(stored, { [key]: value })
  // The record itself becomes the storage, with the methods on its prototype. Serializing it
  // therefore shows the stored entries alone, and the caller can inspect what was written.
  vi.stubGlobal('sessionStorage', Object.setPrototypeOf(stored, { ...methods, setItem }))
  return stored
}

test('a form typed again is asked about, and after a sign-out the next user knows nothing of it', async () => {
  const stored = stubStorage()
  // Any two forms count as the same entry here, so only the sign-out can explain why Mina is not
  // asked about.
  const record = typedOnce<{ payee: string }>('expense.record', () => true)
  const type = (payee: string, error?: Error) =>
    record('b', { payee }, () => (error ? Promise.reject(error) : Promise.resolve()), 'ask').catch((thrown) => thrown)

  await type('Sara', lost())
  expect(await type('Sara Naderi')).toBeInstanceOf(UnsettledIntent)
  beginNextSession()
  forgetUnansweredWrites()
  expect(JSON.stringify(stored)).not.toContain('Sara')
  expect(await type('Mina')).toBeUndefined()
})

test('the words of a form are stored no longer than it may be asked about, in whichever salon', async () => {
  const stored = stubStorage()
  const record = typedOnce<{ payee: string }>('expense.words', () => true)
  const type = (salon: string, payee: string, choice: IntentChoice, error?: Error) =>
    record(salon, { payee }, () => (error ? Promise.reject(error) : Promise.resolve()), choice).catch(
      (thrown) => thrown,
    )
  // Searches slots and values alike, and answers in the order of this list, not in that of
  // storing.
  const listWords = () => ['Sara', 'Mina', 'Nora'].filter((payee) => JSON.stringify(stored).includes(payee))

  await type('b', 'Sara', 'ask', refusal(422))
  expect(listWords()).toEqual([])
  await type('b', 'Sara', 'ask', lost())
  await type('other', 'Mina', 'ask', lost())
  // Telling Nora apart starts the half hour for Sara in this salon. Mina, in the other one, gets
  // no such time.
  await type('b', 'Nora', 'separate')
  expect(listWords()).toEqual(['Sara', 'Mina'])
  vi.setSystemTime(Date.now() + 31 * 60_000)
  // The page that is loading by now has to ask about it.
  vi.spyOn(unseenAnswers, 'isAnswerUnseen').mockReturnValueOnce(true)
  // Sara has expired, so Nora goes out unasked. Her answer counts as unseen, so her words stay
  // stored although the write succeeded.
  expect(await type('b', 'Nora', 'ask')).toBeUndefined()
  expect(listWords()).toEqual(['Mina', 'Nora'])
  expect(await type('b', 'Nora', 'ask')).toBeInstanceOf(UnsettledIntent)
  expect(await type('other', 'Nora', 'ask')).toBeInstanceOf(UnsettledIntent)
})

test('of several forms without an answer, the most alike is asked about', async () => {
  // `at` differs each time, so no two forms are equal and the choice rests on how much they have
  // in common.
  const record = typedOnce<{ amount: number; payee?: string; at: number }>('expense.several', () => true)
  const type = (amount: number, payee: string | undefined, at: number, choice: IntentChoice) =>
    record('b', { amount, payee, at }, () => Promise.reject(lost()), choice).catch((thrown) => thrown)

  await type(500, 'Sara', 1, 'ask')
  await type(550, undefined, 2, 'separate')
  expect(await type(500, 'Sara Naderi', 3, 'ask')).toMatchObject({ payload: { at: 1 } })
  // This shares the payee with the first form and the amount with the second, and the second is
  // the one expected.
  expect(await type(550, 'Sara', 4, 'ask')).toMatchObject({ payload: { at: 2 } })
})

test('a payout typed again with a corrected amount is asked about, also where the browser stores nothing', async () => {
  // Every access to the storage throws, so what is still open can come only from memory.
  const refuse = () => {
    throw new DOMException('Refused', 'SecurityError')
  }
  vi.stubGlobal('sessionStorage', { getItem: refuse, setItem: refuse, removeItem: refuse })
  const send = vi.spyOn(salonFinanceApi, 'createSalonStaffPayout').mockRejectedValue(lost())
  const pay = (personnelId: string, amountRials: number, choice: IntentChoice = 'ask') =>
    createStaffPayout('b', personnelId, { amountRials, status: 'confirmed' }, choice).catch((thrown) => thrown)

  await pay('sara', 700_000)
  expect(await pay('sara', 800_000)).toBeInstanceOf(UnsettledIntent)
  // Still one call: the corrected amount was held back before any request went out.
  expect(send).toHaveBeenCalledTimes(1)
  // The same amount for another person is a different payout, and is sent without a question.
  await pay('mina', 800_000)
  expect(send).toHaveBeenCalledTimes(2)

  // Also after it was told apart from another one.
  send.mockResolvedValueOnce({ success: true, data: {} })
  await pay('sara', 200_000, 'separate')
  // The 200,000 was settled, and Mina's 800,000 is not offered despite the equal amount: the open
  // 700,000 for the same person is.
  expect(await pay('sara', 800_000)).toMatchObject({ payload: { amountRials: 700_000 } })
})

/*
 * Runs real writes on a query client and takes them back at two points: before the first try, and
 * between a failed try and the next. The online state is switched by hand to hold a write in its
 * pause, because only paused writes can be withdrawn. What is checked is how often the send
 * function ran and what the one who waits hears.
 */
import { MutationObserver, onlineManager } from '@tanstack/react-query'
import { afterEach, expect, test, vi } from 'vitest'
import { createQueryClient } from '../query-client'
import { WithdrawnError, waitUnlessWithdrawn, withdrawWaiting } from './withdrawal'

vi.mock('@/ui/toasts/toast', () => ({ toast: { dismiss: vi.fn() } }))
// The online state belongs to the whole module, so a case that fails while offline would leave the
// next one offline too.
afterEach(() => onlineManager.setOnline(true))

test('what is given up before it has left never leaves; all else goes on', async () => {
  const cache = createQueryClient()
  const writes = cache.getMutationCache()
  let answer = () => {}
  const answered = new Promise<void>((resolve) => (answer = resolve))
  const send = vi.fn((what: string) => answered.then(() => `${what} is done`))
  const press = (what: string) => {
    const answer = new MutationObserver(cache, { mutationFn: send }).mutate(what)
    const write = writes.getAll().at(-1)
    return { write, end: waitUnlessWithdrawn(writes, write, answer).catch((error: unknown) => error) }
  }
  const onItsWay = press('the first')
  await vi.waitFor(() => expect(send).toHaveBeenCalled())
  onlineManager.setOnline(false)
  const givenUp = press('the second')
  const waiting = press('the third')
  await vi.waitFor(() => expect(waiting.write?.state.isPaused).toBe(true))

  // The condition names the first write as well, but that one is running and not paused, so it
  // stays. The second has a failure count of 0, hence true.
  expect(withdrawWaiting(cache, (write) => write !== waiting.write)).toBe(true)
  expect(await givenUp.end).toBeInstanceOf(WithdrawnError)
  answer()
  onlineManager.setOnline(true)
  await cache.resumePausedMutations()
  expect(await Promise.all([onItsWay.end, waiting.end])).toEqual(['the first is done', 'the third is done'])
  expect(send).toHaveBeenCalledTimes(2)
})

test('what is given up between two tries is not tried again; what it may have changed is read once the line is back', async () => {
  const cache = createQueryClient()
  const send = vi.fn(async (_: string) => {
    onlineManager.setOnline(false)
    throw new Error('No answer')
  })
  const readAgain = vi.fn()
  const press = new MutationObserver(cache, { mutationFn: send, retry: 3, retryDelay: 0, onError: readAgain })
  void press.mutate('the first').catch(() => {})
  await vi.waitFor(() => expect(press.getCurrentResult()).toMatchObject({ isPaused: true, failureCount: 1 }))

  // One try has failed, so the service may have carried it out: the result is false, and `onError`
  // is held back until the device is online.
  expect(withdrawWaiting(cache, () => true)).toBe(false)
  expect(readAgain).not.toHaveBeenCalled()
  onlineManager.setOnline(true)
  await cache.resumePausedMutations()
  expect(readAgain).toHaveBeenCalledExactlyOnceWith(
    new Error('No answer'),
    'the first',
    undefined,
    expect.objectContaining({ client: cache }),
  )
  expect(send).toHaveBeenCalledTimes(1)
})

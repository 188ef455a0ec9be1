import { MutationObserver, onlineManager } from '@tanstack/react-query'
import { afterEach, expect, test, vi } from 'vitest'
import { createQueryClient } from '../query-client'
import { WithdrawnError, waitUnlessWithdrawn, withdrawWaiting } from './withdrawal'

vi.mock('@/ui/toasts/toast', () => ({ toast: {} }))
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

  withdrawWaiting(writes, (write) => write !== waiting.write)
  expect(await givenUp.end).toBeInstanceOf(WithdrawnError)
  answer()
  onlineManager.setOnline(true)
  await cache.resumePausedMutations()
  expect(await Promise.all([onItsWay.end, waiting.end])).toEqual(['the first is done', 'the third is done'])
  expect(send).toHaveBeenCalledTimes(2)
})

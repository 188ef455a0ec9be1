/*
 * Runs the record's mutations against a fake service and a real query cache, without React: a
 * MutationObserver starts each write, and the tests then look at the cache or at the requests the
 * service noted. Cache and service are shared by all tests, so beforeEach empties the cache and
 * the request log and seeds the record, the list and the booking settings anew.
 */
import { MutationObserver, onlineManager, QueryClient } from '@tanstack/react-query'
import { AxiosError, AxiosHeaders } from 'axios'
import { beforeEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import { BUSINESSES_QUERY_KEY, bookingSettingsQueryKeys, businessSettingsQueryKeys } from '@/session/query-keys'
import { WithdrawnError, withdrawWaiting } from '@/session/writes/withdrawal'
import { changeGalleryMutation, updateBusinessMutation, uploadCoverMutation } from './business-settings.mutations'

const recordKey = businessSettingsQueryKeys.byBusiness('b')
const record = { id: 'b', name: 'رز', slug: 'rose', address: 'ونک' }
/**
 * The slug differs from the record's on purpose: a list entry that ends up with 'rose' was rebuilt
 * from the record, not merely renamed.
 */
const entry = { id: 'b', name: 'رز', slug: null, access: 'member', isOwner: false }

/**
 * Retries follow at once, so a test with broken uploads doesn't sit through the usual backoff.
 */
const cache = new QueryClient({ defaultOptions: { mutations: { retryDelay: 0 } } })
const answerUpdate = vi.fn<() => FakeAnswer | Promise<FakeAnswer>>()
const answerUpload = vi.fn<() => Promise<FakeAnswer>>()
/**
 * The stored gallery holds 'a' twice, so a removal has to drop both and an addition has to keep
 * both.
 */
const service = installFakeService(apiClient.instance, {
  'GET /v1/business/b': () => ok({ ...record, galleryImages: ['a', 'theirs', 'a'] }),
  'PATCH /v1/business/b': () => answerUpdate(),
  'POST /v1/business/b/uploads/booking-cover': () => answerUpload(),
})
const rename = (name: string) => new MutationObserver(cache, updateBusinessMutation('b')).mutate({ name })

beforeEach(() => {
  cache.clear()
  service.requests.length = 0
  answerUpdate.mockReset().mockReturnValue(ok({ ...record, name: 'یاس' }))
  cache.setQueryData(recordKey, record)
  cache.setQueryData(BUSINESSES_QUERY_KEY, [entry])
  // Only a query that is in the cache can be marked invalid; without this entry there would be no
  // state to check.
  cache.setQueryData(bookingSettingsQueryKeys.detail('b'), {})
})

// The first two answers carry the record, wrapped or bare. The last two carry none, so the patch
// has to be laid over the cached record to give the same result.
test.each<[string, FakeAnswer]>([
  ['the record', ok({ ...record, name: 'یاس' })],
  ['a bare record', { status: 200, data: { ...record, name: 'یاس' } }],
  ['no record', ok(null)],
  ['nothing', { status: 204 }],
])('an update that answers %s shows in the record and in the list', async (_, answer) => {
  answerUpdate.mockReturnValue(answer)
  await rename('یاس')
  expect(cache.getQueryData(recordKey)).toEqual({ ...record, name: 'یاس' })
  expect(cache.getQueryData(BUSINESSES_QUERY_KEY)).toEqual([{ ...entry, name: 'یاس', slug: 'rose' }])
  expect(cache.getQueryState(bookingSettingsQueryKeys.detail('b'))?.isInvalidated).toBe(true)
})

test('a late answer does not bring back a business that has left the list', async () => {
  cache.setQueryData(BUSINESSES_QUERY_KEY, [])
  await rename('یاس')
  expect(cache.getQueryData(BUSINESSES_QUERY_KEY)).toEqual([])
})

test('the answer to an older update never wins', async () => {
  // Only the first answer is slow, by 20 ms, and it carries the old name. If both writes ran side
  // by side it would land last; the shared scope holds the second back until the first has ended.
  answerUpdate.mockImplementationOnce(() => new Promise((resolve) => setTimeout(resolve, 20, ok(record))))
  await Promise.all([rename('رز'), rename('یاس')])
  expect(cache.getQueryData(recordKey)).toMatchObject({ name: 'یاس' })
})

// Traced with the stored ['a', 'theirs', 'a']: of the two additions 'theirs' is there already, so
// only 'new' is appended; removing 'a' leaves ['theirs'].
test.each([
  [{ add: ['new', 'theirs'] }, ['a', 'theirs', 'a', 'new']],
  [{ remove: 'a' }, ['theirs']],
])('the gallery change %j starts from the stored gallery', async (change, galleryImages) => {
  await new MutationObserver(cache, changeGalleryMutation('b')).mutate(change)
  // The change reads the gallery with a GET first, so the PATCH is the last request.
  expect(service.requests.at(-1)?.body).toEqual({ galleryImages })
})

const chooseCover = (file: File) => new MutationObserver(cache, uploadCoverMutation('b')).mutate(file)
const answerAfter = (ms: number, url: string) =>
  new Promise<FakeAnswer>((resolve) => setTimeout(resolve, ms, ok({ url })))

test.each([
  ['the cover that was chosen last stays, though the older one arrives later', () => {}, [{ coverImage: 'new' }]],
  ['a cover that arrives after the sign-out is not stored', () => cache.clear(), []],
])('%s', async (_, meanwhile, stored) => {
  // The older upload takes 20 ms and the newer 5. When 'old' arrives, the last upload in the
  // mutation cache is the one of 'new', so it ends without a PATCH. After `cache.clear()` neither
  // upload is found there, and nothing is written.
  answerUpload.mockReturnValueOnce(answerAfter(20, 'old')).mockReturnValueOnce(answerAfter(5, 'new'))
  const uploads = [chooseCover(new File(['old'], 'old.jpg')), chooseCover(new File(['new'], 'new.jpg'))]
  meanwhile()
  await Promise.all(uploads)
  const updates = service.requests.filter(({ method }) => method === 'PATCH')
  expect(updates.map(({ body }) => body)).toEqual(stored)
})

test('a cover whose first two uploads broke off still arrives, and is uploaded once more for no other reason', async () => {
  const lost: FakeAnswer = { status: 503 }
  answerUpload
    .mockResolvedValueOnce(lost)
    .mockResolvedValueOnce(lost)
    .mockResolvedValue(ok({ url: 'new' }))
  // The record's write fails with the same 503, but that error comes from a PATCH, and retryUpload
  // repeats only after a failed post. So the count stays at three uploads and one update.
  answerUpdate.mockReturnValue(lost)
  await expect(chooseCover(new File(['new'], 'new.jpg'))).rejects.toThrow()
  expect(service.requests.map(({ method }) => method)).toEqual(['POST', 'POST', 'POST', 'PATCH'])
})

test('a cover whose upload ran out of time is not sent again', async () => {
  // The method has to be post: with another one retryUpload would refuse on that ground, and the
  // timeout would not be what is tested.
  const config = { method: 'post', headers: new AxiosHeaders() }
  answerUpload.mockRejectedValue(new AxiosError('timeout of 90000ms exceeded', AxiosError.ECONNABORTED, config))
  await expect(chooseCover(new File(['new'], 'new.jpg'))).rejects.toThrow('timeout')
  expect(service.requests).toHaveLength(1)
})

test('a cover that is uploaded when the line drops can still be taken back', async () => {
  answerUpload.mockImplementation(async () => {
    // The line drops together with the upload's answer, so the record's write that follows is
    // paused before its request leaves.
    onlineManager.setOnline(false)
    return ok({ url: 'new' })
  })
  // The expectation is attached before the withdrawal, so the rejection already has a handler when
  // it comes.
  const end = expect(chooseCover(new File(['new'], 'new.jpg'))).rejects.toThrow(WithdrawnError)
  // Polled, because the paused write exists only once the upload has been answered. Withdrawing it
  // must end the upload's mutation too, hence the count of 0.
  await vi.waitFor(() => expect(withdrawWaiting(cache, () => true) && cache.isMutating()).toBe(0))
  await end
  onlineManager.setOnline(true)
  // A write that was still held would go out here, so the lone POST shows that it was really taken
  // back.
  await cache.resumePausedMutations()
  expect(service.requests.map(({ method }) => method)).toEqual(['POST'])
})

/*
 * Checks the pure functions behind the public review addresses: which platforms get a row, which
 * page is the main one, what counts as a change, which addresses are held back and how a refused
 * save is read. The cases share one stored record, with the form values and the platform order
 * derived from it once. Tests that need other addresses spread those values into a new object, so
 * no case alters them for the next.
 */
import { AxiosError, AxiosHeaders } from 'axios'
import { expect, test } from 'vitest'
import {
  classifyFeedbackSettingsError,
  describeReviewPlatform,
  findAddressProblems,
  findPrimary,
  findPrimaryAfter,
  getReviewChanges,
  listReviewPlatforms,
  type PublicReviewValues,
  toPublicReviewPayload,
  toPublicReviewValues,
} from './public-reviews'

/**
 * The catalogue names google twice and one unknown platform, and leaves out neshan, which is still
 * stored. Its labels are blank.
 */
const settings = {
  publicReviewEnabled: true,
  publicReviews: [
    { platform: 'neshan', url: 'https://n.example', isPrimary: false, clickCount: 7 },
    { platform: 'custom', url: 'https://c.example', isPrimary: true },
  ],
  publicReviewCatalog: ['google', 'other', 'custom', 'google'].map((platform) => ({ platform, label: ' ' })),
}
const values = toPublicReviewValues(settings)
const platforms = listReviewPlatforms(settings)
/**
 * An address that isn't passed becomes empty, not the stored one. `primary` stays custom, the only
 * stored page marked as main.
 */
const withAddresses = (google = '', custom = '', neshan = ''): PublicReviewValues => ({
  ...values,
  google,
  custom,
  neshan,
})

test('the rows are the offered platforms, then the stored ones; without a catalogue all four', () => {
  expect(platforms).toEqual(['google', 'custom', 'neshan'])
  // An empty catalogue counts as none: the fixed list is used in its own order, and what is stored
  // adds nothing.
  expect(listReviewPlatforms({ ...settings, publicReviewCatalog: [] })).toEqual(['google', 'neshan', 'balad', 'custom'])
  expect(toPublicReviewPayload(settings, values).publicReviews).toEqual([
    { platform: 'google', url: null, isPrimary: false },
    { platform: 'custom', url: 'https://c.example', isPrimary: true },
    { platform: 'neshan', url: 'https://n.example', isPrimary: false },
  ])
})

test.each([
  [['g', 'c', 'n'], 'custom'],
  [['', ' ', 'n'], 'neshan'],
  [['g', '', 'n'], 'google'],
  [['', '', ''], ''],
])('with the addresses %j the main page is "%s"', (urls, primary) => {
  // Custom is the chosen page, so it wins while it has an address. A blank one drops out, and the
  // first filled in row order (google, custom, neshan) takes over.
  expect(findPrimary(platforms, withAddresses(...urls))).toBe(primary)
})

test('the first page to get an address stays the main one, also while its address is replaced', () => {
  const none: PublicReviewValues = { ...withAddresses(), primary: '' }
  expect(findPrimaryAfter(platforms, none, ['neshan', 'n'])).toBe('neshan')
  const first: PublicReviewValues = { ...none, neshan: 'n', primary: 'neshan' }
  expect(findPrimaryAfter(platforms, first, ['google', 'g'])).toBe('neshan')
  // With its only address emptied no page is left to be main. In the next line google still has
  // one, so neshan keeps its place while its address is replaced.
  expect(findPrimaryAfter(platforms, first, ['neshan', ''])).toBe('')
  expect(findPrimaryAfter(platforms, { ...first, google: 'g' }, ['neshan', ''])).toBe('neshan')
  // Neshan was left empty, and now another platform is edited, so the main page moves to the one
  // with an address.
  expect(findPrimaryAfter(platforms, { ...first, neshan: '' }, ['google', 'g'])).toBe('google')
})

test('spaces around an address are no change', () => {
  expect(getReviewChanges(withAddresses(' ', ' https://c.example ', 'https://n.example'), values)).toEqual({})
  // Neshan is empty here but stored with an address, so it is reported as cleared.
  expect(getReviewChanges(withAddresses('', 'https://c.example'), values)).toEqual({ neshan: '' })
})

test('only a missing or overlong address is held back here', () => {
  expect(findAddressProblems(platforms, withAddresses(' '))).toEqual([{ kind: 'urlRequired', row: null }])
  expect(findAddressProblems(platforms, { ...withAddresses(), publicReviewEnabled: false })).toEqual([])
  // 512 characters just fit and 513 don't. Row 1 is custom's place in `platforms`, counted from 0.
  expect(findAddressProblems(platforms, withAddresses('a'.repeat(512), 'a'.repeat(513)))).toEqual([
    { kind: 'urlTooLong', row: 1 },
  ])
})

test("a platform has the catalogue's words, else ours, and its clicks", () => {
  const publicReviewCatalog = [{ platform: 'neshan', label: '', hint: ' صفحه شما. ' }]
  expect(describeReviewPlatform('neshan', { ...settings, publicReviewCatalog })).toMatchObject({
    label: 'نشان',
    hint: 'صفحه شما. (۷ کلیک)',
  })
})

// The field errors are read before the code, and fields that aren't about reviews are skipped,
// even when they say "required". A row is named only for a bad url whose key carries an index; a
// missing address concerns the whole block.
test.each([
  [{ fields: { apologyMessage: ['required'], 'publicReviews.2.url': ['bad'] } }, { kind: 'invalidUrl', row: 2 }],
  [{ fields: { 'publicReviews.2.platform': ['bad'] } }, { kind: 'invalidUrl', row: null }],
  [{ fields: { 'publicReviews.0.url': ['must not be empty'] } }, { kind: 'urlRequired', row: null }],
  [{ code: 'REVIEW_URL_REQUIRED' }, { kind: 'urlRequired', row: null }],
  [{ code: 'MALFORMED_LINK' }, { kind: 'invalidUrl', row: null }],
  [{ code: 'VALIDATION_FAILED', fields: { apologyMessage: ['long'] } }, null],
])('the refusal %j means %j', (error, problem) => {
  const config = { headers: new AxiosHeaders() }
  const response = { status: 422, statusText: '', headers: {}, config, data: { error } }
  expect(classifyFeedbackSettingsError(new AxiosError('', '', config, null, response))).toEqual(problem)
})

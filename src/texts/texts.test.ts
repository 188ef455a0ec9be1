/*
 * Checks the wording itself and the way it is looked up. The first test walks through the tables
 * as plain data; the others ask the i18next instance that importing `./index` has set up. The
 * finance texts are therefore added before any test runs.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { blockedTimes } from './blockedTimes'
import { finance } from './finance'
import { i18n, texts } from './index'
import { payment } from './payment'
import { privacy } from './privacy'
import { serverLabel } from './server-label'
import { smsCampaigns } from './smsCampaigns'
import { tours } from './tours'

// This build may go without them; they must be right all the same.
i18n.addResourceBundle('fa', 'finance', finance)

type Texts = string | readonly string[] | { readonly [key: string]: Texts }

/**
 * Lists count by their index: the second text of a list `a.b` comes out as `a.b.1`. The empty path
 * at the root keeps a leading dot off the first key.
 */
function* leaves(value: Texts, path: string): Generator<[path: string, text: string]> {
  if (typeof value === 'string') yield [path, value]
  else for (const [key, inner] of Object.entries(value)) yield* leaves(inner, path ? `${path}.${key}` : key)
}

test('no text is empty or has lost a half-space', () => {
  // Words that are common typing mistakes: each needs a half-space somewhere inside.
  const glued = new Set(
    readFileSync(new URL('glued-words.txt', import.meta.url), 'utf8')
      .trim()
      .split('\n'),
  )
  // The half-space U+200C is not a separator here, so a rightly written word stays whole and
  // differs from its glued form.
  const isFaulty = (text: string) =>
    text.trim() === '' || text.split(/[^\u0621-\u065f\u066e-\u06d3\u200c]+/).some((word) => glued.has(word))
  // The path stays beside the text, so that a failure names the key to mend.
  expect(
    [...leaves({ ...texts, blockedTimes, finance, payment, privacy, smsCampaigns, tours }, '')].filter(([, text]) =>
      isFaulty(text),
    ),
  ).toEqual([])
})

// A namespace in the key wins over `ns`, a count of 1 is worded like 5, and inserted values are
// neither escaped nor read as templates.
test.each<[key: string, options: Record<string, unknown>, shown: unknown]>([
  ['comingSoon', { ns: 'settings' }, 'no such key'],
  ['common:comingSoon', { ns: 'settings' }, 'به زودی'],
  ['auth:logout.loading', {}, 'در حال خروج...'],
  ['personnel:detail.permissions.keys.sms.send', {}, 'ارسال پیامک'],
  ['personnel:detail.permissions.keys.sms.send.manual', {}, 'ارسال دستی پیامک'],
  ['finance:overview.reconciliationTotal', { count: 0, total: '۰' }, 'همهٔ مغایرت‌ها بررسی شده‌اند.'],
  ['finance:overview.reconciliationTotal', { count: 1, total: '۱' }, '۱ مغایرت باز'],
  ['finance:overview.reconciliationTotal', { count: 5, total: '۵' }, '۵ مغایرت باز'],
  ['dashboard:hero.contextSubtitleWithBusiness', { name: '<b>رز & یاس</b>' }, 'شما در <b>رز & یاس</b> هستید'],
  [
    'dashboard:hero.contextSubtitleWithBusiness',
    { name: '{{date}} $t(common:back)' },
    'شما در {{date}} $t(common:back) هستید',
  ],
])('%s with %o', (key, options, shown) => {
  // Without a default, i18next would answer a missing key with the key itself.
  expect(i18n.t(key, { ...options, defaultValue: 'no such key' })).toBe(shown)
})

test('a list of texts keeps its order', () => {
  expect(i18n.t('business:archive.consequences', { returnObjects: true })).toEqual(texts.business.archive.consequences)
})

// Whatever is not a string counts as lacking, a whole subtree included.
test('a value that its table lacks shows the fallback, or itself', () => {
  expect(serverLabel('personnel:detail.permissions.keys', 'sms.send.manual')).toBe('ارسال دستی پیامک')
  expect(serverLabel('personnel:detail.permissions.keys', 'sms.fax')).toBe('sms.fax')
  expect(serverLabel('privacy:accountActivity.status', 'frozen', 'نامشخص')).toBe('نامشخص')
  expect(serverLabel('smsCampaigns:detail', 'phase')).toBe('phase')
})

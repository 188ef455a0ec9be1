/*
 * Pins down the rules of the two modules beside it: which packages are offered and how each is
 * described, how a phone number is hidden, and which return paths are accepted. The tests run on
 * plain values, without rendering or requests. Packages come from one factory whose defaults each
 * case overrides, so a row shows only the field that matters.
 */
import { expect, test } from 'vitest'
import type { SmsPackage } from '@/shared/lib/api/openapi/records/sms'
import { buildPackageSubtitleParts, maskPhoneNumber, normalizeSmsPackages } from './sms-credit-rules'
import { buildSmsSettingsReturnPath, readCampaignReturnPath } from './sms-settings-return'

const offer = (fields: Partial<SmsPackage>): SmsPackage => ({
  id: 'a',
  name: 'برنزی',
  smsCount: 1000,
  price: 50_000,
  isActive: true,
  displayOrder: 0,
  ...fields,
})

test('active packages are listed once each, in their order', () => {
  // The retired `a` goes before duplicates are looked for, otherwise it would take the place of
  // `first`. `twin` loses to `first` although its order of 0 would put it in front, and `equal`
  // stays behind `first` because sorting keeps ties in place.
  const listed = normalizeSmsPackages([
    offer({ id: 'a', name: 'retired', isActive: false }),
    offer({ id: 'a', name: 'first', displayOrder: 2 }),
    offer({ id: 'a', name: 'twin' }),
    offer({ id: 'b', name: 'equal', displayOrder: 2 }),
    offer({ id: 'c', name: 'front', displayOrder: 1 }),
  ])
  expect(listed.map(({ name }) => name)).toEqual(['front', 'first', 'equal'])
})

const [CREDITS, PRICE] = ['۱٬۰۰۰ اعتبار', '۵۰٬۰۰۰ ریال']
test.each<[Partial<SmsPackage>, string[]]>([
  [{ description: ' پرفروش ' }, [CREDITS, PRICE, 'پرفروش']],
  [{ name: '۱٬۰۰۰ پیامک' }, [PRICE]],
  [{ name: '1000 اعتبار' }, [PRICE]],
  [{ name: 'بسته ۱۰۰۰' }, [CREDITS, PRICE]],
  [{ description: CREDITS }, [CREDITS, PRICE]],
  [{ description: 'برنزی' }, [CREDITS, PRICE]],
])('the line of the package %o repeats nothing', (fields, parts) => {
  expect(buildPackageSubtitleParts(offer(fields))).toEqual(parts)
})

// Eleven digits leave four to hide. Twelve leave five but still show four stars, eight leave one,
// and seven leave none. Six are too few to mask, so that text keeps its dash.
test.each([
  ['0912-123 4567', '۰۹۱۲****۵۶۷'],
  ['+989121234567', '۹۸۹۱****۵۶۷'],
  ['12345678', '۱۲۳۴*۶۷۸'],
  ['1234567', '۱۲۳۴۵۶۷'],
  ['123-456', '۱۲۳-۴۵۶'],
])('%s is masked as %s', (phone, masked) => expect(maskPhoneNumber(phone)).toBe(masked))

test('the way back leads to a campaign and nowhere else', () => {
  const id = '0A1B2C3D-0000-4000-8000-00000000ABCD'
  const path = `/customers/sms-campaigns/${id}`
  // The base only makes the relative path parseable; `searchParams` undoes the encoding, as a
  // router would.
  const returnTo = new URL(buildSmsSettingsReturnPath(id), 'https://app.test').searchParams.get('returnTo')
  expect(readCampaignReturnPath(returnTo)).toBe(path)
  for (const other of [null, '', `${path}/`, `${path}?a=1`, `//evil.test${path}`, '/customers/sms-campaigns/new']) {
    expect(readCampaignReturnPath(other)).toBeNull()
  }
})

/*
 * Checks that the address built for a purchase reads back as the same product, and which ways back
 * are accepted.
 */
import { expect, test } from 'vitest'
import { buildCheckoutUrl, parseCheckoutProduct, readReturnPath } from './checkout-product'

const product = { productType: 'SMS_PACKAGE', productId: 'p1' } as const
/**
 * The built address is only a path, which URL can't parse without a base.
 */
const queryOf = (address: string) => new URL(address, 'https://app.example').searchParams

test('a purchase is started under an address that names its product and the way back', () => {
  const address = buildCheckoutUrl(product)
  expect(address).toBe('/payment/checkouts/new?productType=SMS_PACKAGE&productId=p1&returnTo=%2Fsettings%2Fsms')
  expect(parseCheckoutProduct(queryOf(address))).toEqual(product)
  // The blank id is trimmed to nothing; 65 characters are one over the limit.
  for (const productId of [' ', 'x'.repeat(65)])
    expect(parseCheckoutProduct(queryOf(buildCheckoutUrl({ ...product, productId })))).toBeNull()
})

// Only the product's own path followed by a question mark is kept, so smsx falls back too.
test.each([
  [
    '/settings/sms?returnTo=%2Fcustomers%2Fsms-campaigns%2F1',
    '/settings/sms?returnTo=%2Fcustomers%2Fsms-campaigns%2F1',
  ],
  ['/settings/smsx', '/settings/sms'],
  ['https://other.example', '/settings/sms'],
])('the way back to %s leads to %s', (wanted, path) => {
  expect(readReturnPath(queryOf(buildCheckoutUrl(product, wanted)), product)).toBe(path)
})

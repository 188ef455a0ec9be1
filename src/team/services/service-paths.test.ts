/*
 * Pins down how the address of a new service is built and which return paths are refused in favour
 * of the list.
 */
import { expect, test } from 'vitest'
import { buildServiceCreatePath, resolveServicesReturnPath } from './service-paths'

// A base service implies maintenance=1 without the flag. Blank values are dropped, and a name is
// trimmed before it is cut to 255 characters.
test.each([
  [{}, ''],
  [{ returnTo: ' ', name: ' ', baseServiceId: ' ' }, ''],
  [{ maintenance: true }, '?maintenance=1'],
  [{ baseServiceId: ' a ', returnTo: '/services' }, '?returnTo=%2Fservices&baseServiceId=a&maintenance=1'],
  [{ name: ` ${'x'.repeat(300)}`, returnTo: '/a' }, `?returnTo=%2Fa&name=${'x'.repeat(255)}`],
])('the address of a new service: %#', (options, query) => {
  expect(buildServiceCreatePath(options)).toBe(`/services/create${query}`)
})

test.each([null, '//evil.example', 'https://evil.example', '/auth/logout'])('%s leads back to the list', (returnTo) => {
  expect(resolveServicesReturnPath(returnTo)).toBe('/services')
})

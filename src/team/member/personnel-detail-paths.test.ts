/*
 * Old tab names lead to today's paths whatever their case or outer spaces; unknown or missing ones
 * give undefined.
 */
import { expect, test } from 'vitest'
import { resolveLegacyPersonnelTabPath } from './personnel-detail-paths'

test.each([
  [' Working-Times ', '/personnel/7/schedule'],
  ['reports', '/personnel/7/performance'],
  ['settings', '/personnel/7'],
  ['history', undefined],
  [null, undefined],
])('the old tab name %j', (tab, path) => {
  expect(resolveLegacyPersonnelTabPath('7', tab)).toBe(path)
})

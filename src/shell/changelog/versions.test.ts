import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { CHANGELOG_RELEASES } from './releases'
import { compareVersions, getReleasesSince, VISIBLE_RELEASES } from './versions'

const packageVersion = JSON.parse(readFileSync('package.json', 'utf8')).version

test('the notes are complete, in order, and end with the version that is built', () => {
  const versions = CHANGELOG_RELEASES.map(({ version }) => version)
  expect(versions).toEqual(versions.toSorted(compareVersions).reverse())
  expect(versions[0]).toBe(packageVersion)
  const dates = CHANGELOG_RELEASES.map(({ date }) => date)
  expect(dates).toEqual(dates.toSorted().reverse())
  expect([versions.length, VISIBLE_RELEASES.length]).toEqual([43, 26])
  expect(CHANGELOG_RELEASES.flatMap(({ changes }) => changes)).toHaveLength(98)
})

test.each([
  ['1.25.0', ['1.30.0', '1.29.0', '1.27.0']],
  ['1.27.3', ['1.30.0', '1.29.0']],
  ['1.30.0', []],
  ['0.9.0', VISIBLE_RELEASES.map(({ version }) => version)],
])('who has seen %s is told of what came after', (seen, told) => {
  expect(getReleasesSince(seen).map(({ version }) => version)).toEqual(told)
})

/*
 * Guards the hand-kept list of releases and the choice of what a returning user is told. The list
 * is checked against package.json, so raising the version there without adding a note fails the
 * first test.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { CHANGELOG_RELEASES } from './releases'
import { compareVersions, getReleasesSince, VISIBLE_RELEASES } from './versions'

/**
 * The path is relative, so the tests have to run from the folder that holds package.json.
 */
const packageVersion = JSON.parse(readFileSync('package.json', 'utf8')).version

test('every version has one note, in order, and the newest is that of the version that is built', () => {
  const versions = CHANGELOG_RELEASES.map(({ version }) => version)
  // The Set drops repeated versions, so a duplicate makes the two lists differ in length.
  expect(versions).toEqual([...new Set(versions)].sort(compareVersions).reverse())
  expect(versions[0]).toBe(packageVersion)
  const dates = CHANGELOG_RELEASES.map(({ date }) => date)
  // Sorted as plain text; two releases may share a date.
  expect(dates).toEqual(dates.toSorted().reverse())
})

const tellSince = (seen: string) => getReleasesSince(seen).map(({ version }) => version)

test.each([
  ['1.25.0', ['1.30.0', '1.29.0', '1.27.0']],
  ['1.27.3', ['1.30.0', '1.29.0']],
])('who has seen %s is told of what came after', (seen, told) => {
  // The newest come first, so later releases leave the end as it is.
  expect(tellSince(seen).slice(-told.length)).toEqual(told)
})

test('the newest version has no news, and one that nobody knows has all', () => {
  expect(tellSince(packageVersion)).toEqual([])
  expect(tellSince('0.9.0')).toEqual(VISIBLE_RELEASES.map(({ version }) => version))
})

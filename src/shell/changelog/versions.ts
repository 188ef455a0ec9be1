import { CHANGELOG_RELEASES, type ChangelogRelease } from './releases'

const partsOf = (version: string) => version.split('.').map(Number)

/** Negative when `a` is the older one, positive when it is the newer. */
export function compareVersions(a: string, b: string): number {
  const [partsA, partsB] = [partsOf(a), partsOf(b)]
  const length = Math.max(partsA.length, partsB.length)
  return Array.from({ length }, (_, index) => (partsA[index] ?? 0) - (partsB[index] ?? 0)).find(Boolean) ?? 0
}

function isPatchRelease(version: string): boolean {
  const patch = version.split('.')[2]
  return patch !== undefined && patch !== '0'
}

/** Patches keep their notes, but nobody is bothered with them. */
export const VISIBLE_RELEASES = CHANGELOG_RELEASES.filter(({ version }) => !isPatchRelease(version))

export function getReleasesSince(seenVersion: string): readonly ChangelogRelease[] {
  const isKnown = CHANGELOG_RELEASES.some(({ version }) => version === seenVersion)
  return isKnown
    ? VISIBLE_RELEASES.filter(({ version }) => compareVersions(version, seenVersion) > 0)
    : VISIBLE_RELEASES
}

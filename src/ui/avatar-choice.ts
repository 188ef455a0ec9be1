export type Portrait = 'male-1' | 'male-2' | 'female-1' | 'female-2'

const PORTRAITS = {
  male: ['male-1', 'male-2'],
  female: ['female-1', 'female-2'],
  any: ['male-1', 'male-2', 'female-1', 'female-2'],
} as const

function hashSeed(seed: string): number {
  let hash = 0
  for (let index = 0; index < seed.length; index++) hash = (Math.imul(hash, 31) + seed.charCodeAt(index)) | 0
  return Math.abs(hash)
}

/** The same seed has the same face on every screen and after every reload. */
export function choosePortrait(seed: string, gender?: string | null): Portrait {
  const choices = PORTRAITS[gender === 'male' || gender === 'female' ? gender : 'any']
  return choices[hashSeed(seed) % choices.length] ?? 'male-1'
}

const HALF_SPACE = '\u200c'

/** Two letters for whoever has no picture, held apart so that Persian letters do not join into a syllable. */
export function getInitials(name: string | null | undefined): string {
  const words = name?.split(/\s+/).filter(Boolean) ?? []
  const letters =
    words.length > 1
      ? words.slice(0, 2).map((word) => [...word][0])
      : [...(words[0] ?? '')].filter((letter) => letter !== HALF_SPACE).slice(0, 2)
  return letters.join(HALF_SPACE).toUpperCase()
}

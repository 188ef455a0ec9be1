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

/** Two letters for a member without a picture, held apart so that Persian letters do not join into a syllable. */
export function getInitials(name: string): string {
  const words = name.split(/[\s\u200c]+/).filter(Boolean)
  const letters = [words[0], words.length > 1 ? words.at(-1) : undefined].map((word) => [...(word ?? '')][0])
  return letters.filter(Boolean).join(HALF_SPACE)
}

/*
 * Gathers the areas at load time and lists each behind those it names in after, otherwise by
 * folder name. An unknown name or a circle throws on import.
 */
import type { Area } from './area'

const files = import.meta.glob<Area>('./*/area.ts', { eager: true, import: 'area' })

function listInOrder(): (Area & { name: string })[] {
  const listed = new Map<string, Area>()
  const add = (name: string, waiting: readonly string[]) => {
    const area = files[`./${name}/area.ts`]
    if (!area) throw new Error(`demo/${name}/area.ts exports no area.`)
    if (waiting.includes(name)) throw new Error(`These areas wait for each other: ${waiting.join(', ')}.`)
    for (const earlier of area.after ?? []) add(earlier, [...waiting, name])
    // An area reached twice keeps its first place, since setting a known key does not move it.
    listed.set(name, area)
  }
  for (const file of Object.keys(files).sort()) add(file.split('/')[1] ?? '', [])
  return Array.from(listed, ([name, area]) => ({ ...area, name }))
}

/** Every folder with an `area.ts`, each after those it names. */
export const areas = listInOrder()

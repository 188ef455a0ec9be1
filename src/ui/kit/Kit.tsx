/*
 * Gathers the sample modules beside it through Vite's glob import and lays them out on one page,
 * with a link for each family. The samples are loaded before the module finishes, so `Kit` renders
 * from ready data and needs no loading state.
 */
import type { ReactNode } from 'react'

interface Sample {
  title: string
  node: ReactNode
}

/**
 * Without `eager`, each entry is a function that fetches its module when called. The path
 * './inputs.samples.tsx' becomes the family name 'inputs'.
 */
const modules = import.meta.glob<Sample[]>('./*.samples.tsx', { import: 'samples' })
const families = Object.entries(modules).map(([path, load]) => ({
  name: path.replace(/^\.\/|\.samples\.tsx$/g, ''),
  load,
}))

/** `?only=inputs` shows one family alone, and loads no other. */
const only = new URLSearchParams(window.location.search).get('only')
/**
 * One load that fails rejects the whole module. An unknown family name leaves this list empty,
 * while the links still show every family.
 */
const shown = await Promise.all(
  families
    .filter(({ name }) => !only || name === only)
    .map(async ({ name, load }) => ({ name, samples: await load() })),
)

/** All families of samples, or the one that the address asks for. */
export function Kit() {
  return (
    <div data-scales-back="" className="min-h-dvh bg-canvas">
      <nav
        aria-label="خانواده‌ها"
        className="sticky top-0 z-30 flex flex-wrap gap-x-2.5 bg-canvas px-7 py-3 font-latin text-small text-ink-2"
      >
        <a href="/kit.html">all</a>
        {families.map(({ name }) => (
          <a key={name} href={`?only=${name}`} aria-current={name === only ? 'page' : undefined}>
            {name}
          </a>
        ))}
      </nav>
      <main className="mx-auto flex max-w-[1144px] flex-col gap-12 px-3 pt-3 pb-12 md:px-8">
        {shown.map(({ name, samples }) => (
          <section key={name} id={name} aria-label={name} className="md:columns-2 md:gap-8 xl:columns-3">
            {samples.map(({ title, node }) => (
              <article key={title} aria-label={title} className="mb-7 break-inside-avoid">
                <h2 className="px-4 pb-2 text-caption text-ink-3">{title}</h2>
                {node}
              </article>
            ))}
          </section>
        ))}
      </main>
    </div>
  )
}

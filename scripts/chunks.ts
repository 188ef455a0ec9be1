import type { BuildOptions, Rolldown } from 'vite'

/** Where people start, each with the module that its route loads. */
const FIRST_SCREENS = [
  'appointments/dashboard/load-dashboard.ts',
  'appointments/book/AppointmentsHomePage.tsx',
  'shell/auth/SignInPage.tsx',
]

function isImportedBy(file: string, id: string, graph: Rolldown.ChunkingContext): boolean {
  const users = new Set([id])
  for (const user of users) {
    if (user.endsWith(`/src/${file}`)) return true
    for (const importer of graph.getModuleInfo(user)?.importers ?? []) users.add(importer)
  }
  return false
}

/** What first screens share with other pages is packed by who needs it: few requests, and nothing that isn't theirs. */
function nameByFirstScreens(id: string, graph: Rolldown.ChunkingContext): string | null {
  // Through a library's index, everybody seems to import all of it.
  if (id.includes('node_modules')) return null
  const screens = FIRST_SCREENS.filter((file) => isImportedBy(file, id, graph))
  // The pages of other areas do without what is about visits.
  return screens.length > 0 ? [...screens, id.includes('/src/appointments/')].join() : null
}

const isFirstScreen = (chunkFile: string) =>
  FIRST_SCREENS.some((file) => chunkFile.includes(`${file.replace(/.*\/|\..*/g, '')}-`))

/** How the app is cut into files. The entry lists them all, so every letter of their names counts. */
export const chunking: BuildOptions = {
  modulePreload: {
    polyfill: false,
    // An import fetches its own file anyway, but not before the entry has run to its end.
    resolveDependencies: (file, files) => files.filter((other) => other !== file || isFirstScreen(file)),
  },
  rolldownOptions: {
    output: {
      chunkFileNames: ({ isDynamicEntry }) => (isDynamicEntry ? 'assets/[name]-[hash].js' : 'assets/[hash].js'),
      codeSplitting: {
        groups: [
          { name: 'app', tags: ['$initial'], priority: 3 },
          {
            name: nameByFirstScreens,
            debugName: 'first-screens',
            minShareCount: 2,
            includeDependenciesRecursively: false,
            priority: 2,
          },
          // Apart, each of the icons that nearly every page draws would be a request of its own.
          { name: 'icons', test: /lucide-react/, minShareCount: 12, priority: 1 },
        ],
      },
    },
    preserveEntrySignatures: 'allow-extension',
  },
}

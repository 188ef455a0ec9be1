// Everything that must hold before a change lands.
import { ensureInstalled, run } from './machine.mjs'

await ensureInstalled()
await run('npx', ['biome', 'ci', '.'])
await run('npx', ['tsc', '--noEmit'])
await run('npx', ['vitest', 'run'])
await run('node', ['scripts/journeys.mjs'])

// Everything that must hold before a change lands.
import { ensureInstalled, run } from './machine.mjs'

ensureInstalled()
await run('node_modules/@biomejs/biome/bin/biome', ['ci', '.'])
await run('node_modules/typescript/bin/tsc', ['--noEmit'])
await run('node_modules/vitest/vitest.mjs', ['run'])
await run('scripts/journeys.mjs')

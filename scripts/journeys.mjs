// Builds the app and plays the browser journeys on it. Arguments go to Playwright: npm run journeys -- booking
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { ensureInstalled, findChromium, freePort, run } from './machine.mjs'

await ensureInstalled()
// A folder of its own for each run, so that several can go on side by side.
const scratch = mkdtempSync(join(tmpdir(), 'kavendo-journeys-'))
process.on('exit', () => {
  if (!process.env.KEEP_RESULTS) rmSync(scratch, { recursive: true, force: true })
})
const built = join(scratch, 'app')
await run('npx', [
  'vite',
  'build',
  '--bypass-lock',
  '--mode',
  'demo',
  '--outDir',
  built,
  '--emptyOutDir',
  '--logLevel',
  'warn',
])
await run('npx', ['playwright', 'test', ...process.argv.slice(2)], {
  CHROMIUM: findChromium(),
  JOURNEYS_APP: built,
  JOURNEYS_SCRATCH: scratch,
  JOURNEYS_PORT: String(await freePort()),
  KIT_PORT: String(await freePort()),
})

// Builds the app and plays the browser journeys on it. Arguments go to Playwright: npm run journeys -- booking
import { spawnSync } from 'node:child_process'
import { existsSync, mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { buildDemo, ensureInstalled, findChromium, freePort, PLAYWRIGHT, root, run } from './machine.mjs'

ensureInstalled()
// A folder of its own for each run, so that several can go on side by side.
const scratch = mkdtempSync(join(tmpdir(), 'kavendo-journeys-'))
process.on('exit', () => {
  const results = join(scratch, 'results')
  // Where a journey has failed, if only at its first try, the pictures and traces stay: their paths were just printed.
  const hasEvidence = existsSync(results) && readdirSync(results).some((name) => !name.startsWith('.'))
  if (!hasEvidence) rmSync(scratch, { recursive: true, force: true })
})
const choice = process.argv.slice(2)

/** By server, the projects that are played on it: the built app, the one with the finance desk, the kit's dev server. */
const PROJECTS = { app: /\[(journeys|sweep)\]/, finance: /\[finance(-sweep)?\]/, kit: /\[kit\]/ }

function findServers() {
  if (choice.length === 0 || choice.includes('--ui')) return Object.keys(PROJECTS)
  const list = [PLAYWRIGHT, 'test', ...choice, '--list', '--reporter=list']
  const { stdout } = spawnSync(process.execPath, list, { cwd: root, encoding: 'utf8' })
  return Object.keys(PROJECTS).filter((server) => PROJECTS[server].test(stdout))
}

const servers = findServers()
const built = join(scratch, 'app')
const builtWithFinance = join(scratch, 'finance')
if (servers.includes('app')) await buildDemo(built)
if (servers.includes('finance')) await buildDemo(builtWithFinance, { finance: true })
await run(PLAYWRIGHT, ['test', ...choice], {
  JOURNEYS_SERVERS: servers.join(),
  CHROMIUM: findChromium(),
  JOURNEYS_APP: built,
  JOURNEYS_SCRATCH: scratch,
  JOURNEYS_PORT: String(await freePort()),
  FINANCE_APP: builtWithFinance,
  FINANCE_PORT: String(await freePort()),
  KIT_PORT: String(await freePort()),
})

// What the commands need of the machine. Only Node's own modules: this runs before anything is installed.
import { execFileSync, spawn, spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync, statSync, utimesSync } from 'node:fs'
import { createServer } from 'node:net'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))

export const PLAYWRIGHT = 'node_modules/@playwright/test/cli.js'

/** Runs a script in the project's folder; a failure ends everything with the script's own exit code. */
export function run(script, args = [], env = {}) {
  return new Promise((done) => {
    const options = { cwd: root, stdio: 'inherit', env: { ...process.env, ...env } }
    const child = spawn(process.execPath, [script, ...args], options)
    child.on('exit', (code) => (code === 0 ? done() : process.exit(code ?? 1)))
  })
}

const modifiedAt = (path) => (existsSync(path) ? statSync(path).mtimeMs : 0)

/** Installs the dependencies when they are missing or older than the lock file. */
export function ensureInstalled() {
  const installed = join(root, 'node_modules', '.package-lock.json')
  if (modifiedAt(installed) >= modifiedAt(join(root, 'package-lock.json'))) return
  console.log('Installing the dependencies …')
  // The tools are needed also where NODE_ENV says "production".
  const command = `npm ${existsSync(installed) ? 'install --no-save' : 'ci'} --include=dev`
  // On Windows only a shell can start npm.
  const { status } = spawnSync(command, { cwd: root, stdio: 'inherit', shell: true })
  if (status !== 0) process.exit(status ?? 1)
  // npm leaves the file alone when nothing changed; touched, it does not look old again next time.
  utimesSync(installed, new Date(), new Date())
}

/** Builds the app that talks to the demo salon. */
export function buildDemo(folder, { finance = false } = {}) {
  const options = ['--bypass-lock', '--mode', 'demo', '--outDir', folder, '--emptyOutDir', '--logLevel', 'warn']
  return run('node_modules/vite/bin/vite.js', ['build', ...options], { VITE_SALON_FINANCE: finance ? '1' : '0' })
}

export function freePort() {
  return new Promise((done, fail) => {
    const probe = createServer()
    probe.on('error', fail)
    probe.listen(0, '127.0.0.1', () => {
      const { port } = probe.address()
      probe.close(() => done(port))
    })
  })
}

// The shell draws no window around each page, and so plays the journeys in a fraction of the time.
const HEADLESS_SHELL = 'chromium-headless-shell'
const BROWSER_NAMES = [HEADLESS_SHELL, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

function findOnPath(names) {
  for (const name of names) {
    for (const folder of (process.env.PATH ?? '').split(delimiter)) {
      const path = join(folder, name)
      try {
        accessSync(path, constants.X_OK)
        return path
      } catch {}
    }
  }
  return null
}

/**
 * The browser for journeys and pictures: the CHROMIUM setting, else one on PATH, else Debian's package. Undefined stands
 * for Playwright's own, which it finds by itself.
 */
export function findChromium() {
  const found = process.env.CHROMIUM || findOnPath(BROWSER_NAMES)
  if (found) return found
  if (process.getuid?.() === 0 && findOnPath(['apt-get'])) {
    console.log('Installing Chromium …')
    const quiet = { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }
    try {
      execFileSync('apt-get', ['update', '-qq'], quiet)
      execFileSync('apt-get', ['install', '-y', '-qq', HEADLESS_SHELL], quiet)
    } catch {
      // apt-get has said why; Playwright's own browser is tried next.
    }
    const installed = findOnPath(BROWSER_NAMES)
    if (installed) return installed
  }
  const install = [PLAYWRIGHT, 'install', HEADLESS_SHELL]
  if (spawnSync(process.execPath, install, { cwd: root, stdio: 'inherit' }).status === 0) return undefined
  console.error('No Chromium could be installed: set CHROMIUM to the path of a Chromium or Chrome.')
  process.exit(1)
}

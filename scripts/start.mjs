// The app and the demo salon on one address: built as it is shipped, or with --dev straight from its sources.
// With --finance it has the finance desk.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { buildDemo, ensureInstalled, root } from './machine.mjs'

ensureInstalled()
const { createServer, preview, runnerImport } = await import('vite')
if (process.argv.includes('--finance')) process.env.VITE_SALON_FINANCE = '1'
const settings = { root, mode: 'demo', logLevel: 'warn' }

async function serveSources() {
  const server = await createServer(settings)
  return server.listen()
}

async function serveBuild() {
  // Not into dist/, where a build for a real service may lie.
  const outDir = mkdtempSync(join(tmpdir(), 'kavendo-start-'))
  process.on('exit', () => rmSync(outDir, { recursive: true, force: true }))
  process.on('SIGINT', () => process.exit(0))
  console.log('Building the app …')
  await buildDemo(outDir, { finance: process.env.VITE_SALON_FINANCE === '1' })
  return preview({ ...settings, build: { outDir } })
}

const server = await (process.argv.includes('--dev') ? serveSources() : serveBuild())
const { module: accounts } = await runnerImport(join(root, 'demo/accounts.ts'))
const { owner, manager, receptionist, specialist, signInCode } = accounts

console.log(`
  The salon is open:  ${server.resolvedUrls.local[0]}

  Mobile number       ${owner.phone}
  Password            ${owner.password}
  Sign-in code        ${signInCode}

  That is the owner. Her team has the same password and code:
  Manager             ${manager.phone}
  Receptionist        ${receptionist.phone}  (fewer rights)
  Specialist          ${specialist.phone}  (fewest rights)
  Any other number opens a new account, with the same code.

  Everything lives in memory and starts afresh next time. Ctrl+C closes it.
`)

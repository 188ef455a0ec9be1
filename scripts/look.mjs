// Pictures of a page of the demo salon, as phone and as desk:
//   npm run look -- /appointments            as the owner
//   npm run look -- /customers --as receptionist
//   --full: the whole page, not just the first screen   --out DIR: where to (default .look)
//   --busy: a salon with years of work                  --at 2026-05-10T06:30:00Z: another moment
//   --finance: with the finance desk
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { buildDemo, ensureInstalled, findChromium, root } from './machine.mjs'

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string', default: 'owner' },
    out: { type: 'string', default: '.look' },
    full: { type: 'boolean', default: false },
    busy: { type: 'boolean', default: false },
    finance: { type: 'boolean', default: false },
    at: { type: 'string' },
  },
})
const addresses = positionals.length > 0 ? positionals : ['/']
const SIZES = { phone: { width: 390, height: 844 }, desk: { width: 1280, height: 800 } }

if (values.finance) process.env.VITE_SALON_FINANCE = '1'
ensureInstalled()
const { preview, runnerImport } = await import('vite')
const { chromium } = await import('@playwright/test')
const outDir = mkdtempSync(join(tmpdir(), 'kavendo-look-'))
process.on('exit', () => rmSync(outDir, { recursive: true, force: true }))
await buildDemo(outDir, { finance: values.finance })
const server = await preview({ root, mode: 'demo', logLevel: 'error', build: { outDir }, preview: { port: 0 } })
const load = async (file) =>
  (await runnerImport(join(root, file), { resolve: { alias: { '@': join(root, 'src') } } })).module
const origin = server.resolvedUrls.local[0].replace(/\/$/, '')
const accounts = await load('demo/accounts.ts')
const { CHANGELOG_RELEASES } = await load('src/shell/changelog/releases.ts')
const { TOUR_IDS } = await load('src/shell/tours/tour-catalogue.ts')
const members = Object.keys(accounts).filter((name) => accounts[name].phone)
if (!members.includes(values.as)) {
  console.error(`No such member: ${values.as}. There are: ${members.join(', ')}`)
  process.exit(1)
}
const account = accounts[values.as]

const post = async (path, body) => {
  const headers = { 'content-type': 'application/json' }
  const answer = await fetch(`${origin}${path}`, { method: 'POST', headers, body: JSON.stringify(body) })
  if (!answer.ok) throw new Error(`${path}: ${answer.status} ${await answer.text()}`)
  return answer.json()
}
await post('/__demo/reset', { seed: values.busy ? 'busy' : 'usual', now: values.at })
const { data } = await post('/v1/auth/password/login', { identifier: account.phone, password: account.password })
const businesses = await fetch(`${origin}/v1/business`, { headers: { authorization: `Bearer ${data.accessToken}` } })
const first = (await businesses.json()).data?.[0]?.id ?? null

mkdirSync(resolve(root, values.out), { recursive: true })
const browser = await chromium.launch({ executablePath: findChromium() })
const takePictures = async ([size, viewport]) => {
  const phone = size === 'phone'
  const context = await browser.newContext({
    viewport,
    deviceScaleFactor: phone ? 2 : 1,
    hasTouch: phone,
    isMobile: phone,
    locale: 'fa-IR',
    timezoneId: 'Asia/Tehran',
    reducedMotion: 'reduce',
  })
  await context.addInitScript(
    ([access, refresh, business, tours, version]) => {
      localStorage.setItem('kavendo.auth.tokens', JSON.stringify({ access, refresh }))
      if (business) localStorage.setItem('kavendo_business', business)
      // What opens by itself at a first visit would stand in front of the page.
      localStorage.setItem('kavendo_last_seen_version', JSON.stringify(version))
      localStorage.setItem('kavendo_pwa_prompt_dismissed', new Date().toISOString())
      const seen = tours.map((id) => [id, { status: 'completed' }])
      localStorage.setItem('kavendo_tours_v1', JSON.stringify({ [business]: Object.fromEntries(seen) }))
    },
    [data.accessToken, data.refreshToken, first, TOUR_IDS, CHANGELOG_RELEASES[0].version],
  )
  const page = await context.newPage()
  if (values.at) await page.clock.install({ time: new Date(values.at) })
  page.on('pageerror', (error) => console.error(`${size}: ${error.message}`))
  page.on('console', (message) => message.type() === 'error' && console.error(`${size}: ${message.text()}`))
  for (const address of addresses) {
    await page.goto(`${origin}${address}`, { waitUntil: 'networkidle' })
    await page.evaluate(() => document.fonts.ready)
    // What comes after the first screen belongs to the picture; a page that goes on loading is pictured so.
    const isComplete = () => !document.querySelector('[data-slot="skeleton"]')
    const settle = () => page.waitForFunction(isComplete, null, { timeout: 15_000 }).catch(() => {})
    await settle()
    if (values.full) {
      // A window as high as the page: bars stay in their places, which they don't in a stitched picture.
      const height = await page.evaluate(() => document.documentElement.scrollHeight)
      await page.setViewportSize({ ...viewport, height })
      await page.waitForTimeout(500)
      await settle()
    }
    const name = address.replace(/[^\w-]+/g, '-').replace(/^-|-$/g, '') || 'start'
    const path = join(resolve(root, values.out), `${name}-${size}.png`)
    await page.screenshot({ path })
    await page.setViewportSize(viewport)
    console.log(path)
  }
  await context.close()
}
await Promise.all(Object.entries(SIZES).map(takePictures))
await browser.close()
await server.close()
process.exit(0)

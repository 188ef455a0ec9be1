import { AxeBuilder } from '@axe-core/playwright'
import type { BrowserContext, Page } from '@playwright/test'
import { accounts, expect, heading, test } from '../support/journey'
import { AREAS, fillParameters, findAreaName, UNKNOWN_PAGE } from './areas'
import { leadsSomewhere, loadRouteTable } from './route-table'

// The list of problems tells all; a recording of every page would take longer than the pages.
// Nor does a button fade when it may be pressed at last: half-way, it has too little contrast.
test.use({ trace: 'off', contextOptions: { reducedMotion: 'reduce' } })
test.setTimeout(480_000)
const TABS = 2

/** Keys of texts, codes of the service and what else is not meant for people; addresses and codes are set from left to right. */
const findMachineWords = (page: Page) =>
  page.evaluate(() => {
    const texts = [document.title]
    for (const element of document.body.querySelectorAll(':not(script, style, [dir=ltr], [dir=ltr] *)')) {
      for (const node of element.childNodes) if (node instanceof Text) texts.push(node.data)
      for (const name of ['aria-label', 'alt', 'placeholder', 'title']) texts.push(element.getAttribute(name) ?? '')
    }
    // Braces around Persian words are the tokens of a group message, not a placeholder that was left unfilled.
    const machineWords =
      /[a-z]\w*(?:[.:_][a-z]\w*)+|\{\{[^\u0600-\u06ff]*?\}\}|\b(?:undefined|null|NaN|Invalid Date)\b|\[object/gi
    return texts.flatMap((text) => text.match(machineWords) ?? [])
  })

type Check = (page: Page) => Promise<string[]>

const speaksInCodes: Check = async (page) => (await findMachineWords(page)).map((word) => `says "${word}"`)

const endsNowhere: Check = async (page) => {
  const hasFinance = test.info().project.name === 'finance-sweep'
  const table = loadRouteTable(test.info()).filter((pattern) => hasFinance || findAreaName(pattern) !== 'finance')
  const links = await page.evaluate(() =>
    [...document.links].filter(({ origin }) => origin === location.origin).map(({ pathname }) => pathname),
  )
  const isLost = page.url().endsWith(UNKNOWN_PAGE) ? false : await heading(page, 'صفحه یافت نشد').isVisible()
  return [
    ...(isLost ? [`ends at ${page.url()}, which is no page`] : []),
    ...links.filter((link) => !leadsSomewhere(link, table)).map((link) => `links to ${link}, which is no page`),
  ]
}

const shutsOut: Check = async (page) => {
  // A text that is still fading in has too little contrast.
  await page.waitForFunction(() =>
    document
      .getAnimations()
      .every(({ playState, effect }) => playState !== 'running' || effect?.getTiming().iterations === Infinity),
  )
  const { violations } = await new AxeBuilder({ page }).options({ resultTypes: ['violations'] }).analyze()
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join(' ')}`)
}

/** A waiting screen passes every check, and so does the empty frame that a redirect passes through. */
const comesToRest = (page: Page): Promise<boolean> =>
  page
    .waitForFunction(
      () =>
        document.querySelector('h1, h2') &&
        // biome-ignore lint/performance/useDomNodeTextContent: only what is shown counts
        (document.querySelector('main') ?? document.body).innerText.trim() &&
        !document.querySelector('[data-slot=skeleton], .animate-spin'),
      null,
      { timeout: 60_000 },
    )
    .then(
      () => true,
      () => false,
    )

/** What is wrong with the page that an address leads to. Several may lead to one, which is looked at once. */
async function inspect(page: Page, address: string, checks: Check[], seen: Set<string>): Promise<string[]> {
  const problems: string[] = []
  const note = (problem: string) => void problems.push(problem)
  page.on('pageerror', ({ message }) => note(message))
  page.on('console', (message) => message.type() === 'error' && note(message.text()))
  await page.goto(address, { waitUntil: 'networkidle' })
  // On a busy machine the line is quiet long before the page stands.
  if (!(await comesToRest(page))) return [...problems, 'stays blank or loads for ever']
  if (seen.has(page.url())) return problems
  seen.add(page.url())
  for (const check of checks) problems.push(...(await check(page)))
  return problems
}

async function sweep(context: BrowserContext, addresses: string[], checks: Check[]): Promise<void> {
  expect(addresses, 'The app has no address of this area.').not.toEqual([])
  const problems: Record<string, string[]> = {}
  const seen = new Set<string>()
  const waiting = [...addresses]
  const goThrough = async () => {
    for (let address = waiting.shift(); address; address = waiting.shift()) {
      const page = await context.newPage()
      const found = await inspect(page, address, checks, seen)
      if (found.length > 0) problems[address] = found
      await page.close()
    }
  }
  await Promise.all(Array.from({ length: TABS }, goThrough))
  expect(problems).toEqual({})
}

/** The other tabs find her signed in once this one has opened. */
async function openOnce(page: Page): Promise<void> {
  await page.goto('/dashboard')
  await page.close()
}

const listPatterns = (areaName: string) =>
  loadRouteTable(test.info()).filter((pattern) => findAreaName(pattern) === areaName)

// One alone: npm run journeys -- -g "sweep of team"
for (const [name, area] of Object.entries(AREAS)) {
  test(`sweep of ${name}: no page speaks in codes, fails behind the scenes, leads nowhere or shuts anybody out`, async ({
    page,
    context,
    salon,
    signIn,
  }) => {
    const addresses = await Promise.all(listPatterns(name).map((pattern) => fillParameters(pattern, area, salon)))
    if (!area.isSignedOut) {
      await signIn(accounts.owner)
      await openOnce(page)
    }
    await sweep(context, addresses, [speaksInCodes, endsNowhere, shutsOut])
  })

  if (area.isSignedOut) continue
  test(`sweep of ${name} in a salon just founded: every page comes to rest and has something to say`, async ({
    page,
    context,
    salon,
    signIn,
  }) => {
    await salon.call(accounts.newcomer, 'POST', '/business', { name: 'سالن نو' })
    await signIn(accounts.newcomer)
    await openOnce(page)
    // It has no records yet that an address could name.
    const addresses = listPatterns(name).filter((pattern) => !/[:*]/.test(pattern))
    await sweep(context, addresses, [speaksInCodes, endsNowhere])
  })
}

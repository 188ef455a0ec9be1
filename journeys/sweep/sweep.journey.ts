import { AxeBuilder } from '@axe-core/playwright'
import type { BrowserContext, Page } from '@playwright/test'
import { accounts, expect, test } from '../support/journey'
import { AREAS, fillParameters, findAreaName } from './areas'
import { loadRouteTable } from './route-table'

// The list of problems tells all; a recording of every page would take longer than the pages.
test.use({ trace: 'off' })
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

/** What is wrong with the page that an address leads to. Several may lead to one, which is looked at once. */
async function inspect(page: Page, address: string, seen: Set<string>): Promise<string[]> {
  const problems: string[] = []
  const note = (problem: string) => void problems.push(problem)
  page.on('pageerror', ({ message }) => note(message))
  page.on('console', (message) => message.type() === 'error' && note(message.text()))
  await page.goto(address, { waitUntil: 'networkidle' })
  // On a busy machine the line is quiet long before the page stands, and a waiting screen passes every check.
  await page.waitForFunction(
    () => document.querySelector('h1, h2') && !document.querySelector('[data-slot=skeleton], .animate-spin'),
    null,
    { timeout: 60_000 },
  )
  if (seen.has(page.url())) return problems
  seen.add(page.url())
  // A text that is still fading in has too little contrast.
  await page.waitForFunction(() =>
    document
      .getAnimations()
      .every(({ playState, effect }) => playState !== 'running' || effect?.getTiming().iterations === Infinity),
  )
  for (const word of await findMachineWords(page)) note(`says "${word}"`)
  const { violations } = await new AxeBuilder({ page }).options({ resultTypes: ['violations'] }).analyze()
  for (const { id, impact, nodes } of violations) {
    if (impact === 'serious' || impact === 'critical') note(`${id}: ${nodes.map(({ html }) => html).join(' ')}`)
  }
  return problems
}

async function sweep(context: BrowserContext, addresses: string[]): Promise<void> {
  const problems: Record<string, string[]> = {}
  const seen = new Set<string>()
  const waiting = [...addresses]
  const goThrough = async () => {
    for (let address = waiting.shift(); address; address = waiting.shift()) {
      const page = await context.newPage()
      const found = await inspect(page, address, seen)
      if (found.length > 0) problems[address] = found
      await page.close()
    }
  }
  await Promise.all(Array.from({ length: TABS }, goThrough))
  expect(problems).toEqual({})
}

// One alone: npm run journeys -- -g "sweep of team"
for (const [name, area] of Object.entries(AREAS)) {
  test(`sweep of ${name}: no page speaks in codes, fails behind the scenes or shuts anybody out`, async ({
    page,
    context,
    salon,
    signIn,
  }) => {
    const patterns = loadRouteTable(test.info()).filter((pattern) => findAreaName(pattern) === name)
    test.skip(patterns.length === 0, 'The app has no address of this area.')
    const addresses = await Promise.all(patterns.map((pattern) => fillParameters(pattern, area, salon)))
    if (!area.isSignedOut) {
      await signIn(accounts.owner)
      // The other tabs find her signed in once this one has opened.
      await page.goto('/dashboard')
      await page.close()
    }
    await sweep(context, addresses)
  })
}

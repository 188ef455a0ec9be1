import { AxeBuilder } from '@axe-core/playwright'
import type { BrowserContext, Page } from '@playwright/test'
import type { RouteObject } from 'react-router'
import { createServer } from 'vite'
import { accounts, expect, type Salon, test } from '../support/journey'

const { owner, invitationToken } = accounts

// The list of problems tells all; a recording of every page would take longer than the pages.
test.use({ trace: 'off' })
test.setTimeout(480_000)
const TABS = 3

/** Every address of the app's own table; whoever adds a page there has it looked at here. */
async function readRouteTable(): Promise<string[]> {
  const server = await createServer({
    mode: 'demo',
    appType: 'custom',
    logLevel: 'error',
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, ws: false },
  })
  try {
    const routes: RouteObject[] = (await server.ssrLoadModule('/src/app/routes.tsx')).routes
    return [...new Set(routes.flatMap((route) => listAddresses(route, '')))]
  } finally {
    await server.close()
  }
}

function listAddresses({ path, index, children = [] }: RouteObject, parent: string): string[] {
  const address = path?.startsWith('/') ? path : [parent, path].filter(Boolean).join('/')
  const own = path || index ? [address] : []
  return [...own, ...children.flatMap((child) => listAddresses(child, address))]
}

/** Where the salon keeps what an address can name. */
const LISTS: Record<string, string> = {
  appointmentId: '/appointments',
  blockedTimeId: '/blocked-times',
  customerId: '/customers',
  personnelId: '/personnel',
  serviceId: '/services',
}

async function fillParameters(address: string, salon: Salon): Promise<string> {
  const parameter = /:(\w+)/.exec(address)?.[1]
  if (!parameter) return address.replace('*', 'no-such-page')
  if (parameter === 'token') return address.replace(':token', invitationToken)
  const list = LISTS[parameter]
  if (!list) throw new Error(`${address}: say in LISTS where the salon keeps its ${parameter}.`)
  const [business] = await salon.call<{ id: string }[]>(owner, 'GET', '/business')
  const [record] = await salon.call<{ id: string }[]>(owner, 'GET', `/business/${business?.id}${list}`)
  return fillParameters(address.replace(`:${parameter}`, record?.id ?? ''), salon)
}

/** Keys of texts, codes of the service and what else is not meant for people; addresses and codes are set from left to right. */
const findMachineWords = (page: Page) =>
  page.evaluate(() => {
    const texts = [document.title]
    for (const element of document.body.querySelectorAll(':not(script, style, [dir=ltr], [dir=ltr] *)')) {
      for (const node of element.childNodes) if (node instanceof Text) texts.push(node.data)
      for (const name of ['aria-label', 'alt', 'placeholder', 'title']) texts.push(element.getAttribute(name) ?? '')
    }
    const machineWords = /[a-z]\w*(?:[.:_][a-z]\w*)+|\{\{.*?\}\}|\b(?:undefined|null|NaN|Invalid Date)\b|\[object/gi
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
  expect.soft(problems).toEqual({})
}

test('no page speaks in codes, fails behind the scenes or shuts anybody out', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  const table = await readRouteTable()
  expect(table).toContain('/appointments/:appointmentId')
  const addresses = await Promise.all(table.map((address) => fillParameters(address, salon)))
  const signInPages = addresses.filter((address) => address.startsWith('/auth'))
  await sweep(context, signInPages)
  await signIn(owner)
  await page.goto('/dashboard')
  await sweep(
    context,
    addresses.filter((address) => !signInPages.includes(address)),
  )
})

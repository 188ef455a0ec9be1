import {
  type APIRequestContext,
  type BrowserContext,
  test as base,
  type Locator,
  type Page,
  expect as plainExpect,
} from '@playwright/test'
import * as accounts from '../../demo/accounts'
import { CHANGELOG_RELEASES } from '../../src/shell/changelog/releases'
import { TOUR_IDS, type TourId } from '../../src/shell/tours/tour-catalogue'

export { accounts }

/** Every journey takes place on this Sunday at ten in Tehran. */
export const SUNDAY_AT_TEN = '2026-05-10T06:30:00.000Z'

/** Where the service keeps the demo's own salon: `salon.call(owner, 'GET', SALON)`. */
export const SALON = '/business/toranj'

type Account = { phone: string; password: string | null }

interface Fault {
  method?: string
  /** A path, an endpoint's pattern (`/v1/business/:businessId/customers`), or the start of either before a `*`. */
  path: string
  times?: number
  delay?: number
  refuse?: { status: number; code?: string; message?: string }
  /** With `refuse`: the work is done all the same. */
  afterWork?: boolean
  /** A page that is not the service's comes in place of the answer. */
  foreignPage?: boolean
  hangUp?: 'before' | 'after'
  /** What goes wrong once this has, and not before. */
  next?: Fault
}

/** The journey's own salon: what happens behind the service's counter. */
export class Salon {
  constructor(
    readonly name: string,
    private readonly request: APIRequestContext,
  ) {}

  /** Pulls one of an area's own strings: `salon.control('/campaigns/verdict', { reason: '…' })`. */
  control = <T = unknown>(path: string, data: object = {}): Promise<T> => this.send('POST', path, data)

  private async send(method: 'GET' | 'POST' | 'DELETE', path: string, data?: object) {
    const answer = await this.request.fetch(`/__demo${path}`, { method, data })
    if (!answer.ok()) throw new Error(`${method} ${path}: ${answer.status()} ${await answer.text()}`)
    return answer.json()
  }

  reset = (options: { seed?: 'usual' | 'busy'; now?: string } = {}) =>
    this.send('POST', '/reset', { now: SUNDAY_AT_TEN, ...options })
  set = (settings: {
    now?: string
    accessTokenSeconds?: number
    smsCredits?: { businessId?: string; credits: number }
  }) => this.send('POST', '/settings', settings)
  fail = (fault: Fault) => this.send('POST', '/faults', fault)
  heal = () => this.send('DELETE', '/faults')
  allow = (account: Account, permissions: string[], businessId?: string) =>
    this.send('POST', '/permissions', { phone: account.phone, permissions, businessId })
  revoke = (account: Account) => this.send('POST', '/revoke', { phone: account.phone })
  calls = (): Promise<Record<string, number>> => this.send('GET', '/calls')

  async lastCode(to: string): Promise<string> {
    const codes: { to: string; code: string }[] = await this.send('GET', '/codes')
    const sent = codes.findLast((code) => code.to === to)
    if (!sent) throw new Error(`No code was sent to ${to}.`)
    return sent.code
  }

  /** Asks the service itself, as that member, for what no screen does yet. */
  async call<T = unknown>(
    account: Account,
    method: 'GET' | 'POST' | 'PATCH' | 'PUT' | 'DELETE',
    path: string,
    data?: object,
  ) {
    const { accessToken } = await this.tokens(account)
    const answer = await this.request.fetch(`/v1${path}`, {
      method,
      data,
      headers: { authorization: `Bearer ${accessToken}` },
    })
    if (!answer.ok()) throw new Error(`${method} ${path}: ${answer.status()} ${await answer.text()}`)
    const body: { data: T } = await answer.json()
    return body.data
  }

  async tokens(account: Account): Promise<{ accessToken: string; refreshToken: string }> {
    const answer = await this.request.post('/v1/auth/password/login', {
      data: { identifier: account.phone, password: account.password },
    })
    if (!answer.ok()) throw new Error(`Sign-in: ${answer.status()} ${await answer.text()}`)
    return (await answer.json()).data
  }
}

/** The app remembers tours for each business, and a journey may found one: every business has seen them all. */
async function skipTours(context: BrowserContext, but?: TourId) {
  const completed = { status: 'completed', stepId: null, updatedAt: '' }
  const seen = Object.fromEntries(TOUR_IDS.filter((id) => id !== but).map((id) => [id, completed]))
  await context.addInitScript((tours) => {
    const { getItem } = Storage.prototype
    Storage.prototype.getItem = function (key) {
      if (key !== 'kavendo_tours_v1') return getItem.call(this, key)
      const [business = ''] = [sessionStorage, localStorage].flatMap(
        (store) => getItem.call(store, 'kavendo_business') ?? [],
      )
      const stored = JSON.parse(getItem.call(this, key) ?? '{}')
      return JSON.stringify({ [business]: { ...stored[business], ...tours } })
    }
  }, seen)
}

/** What opens by itself at a first visit stays closed, unless the journey is about it. */
export async function quietStart(context: BrowserContext, { butTour }: { butTour?: TourId } = {}) {
  await skipTours(context, butTour)
  await context.addInitScript((version) => {
    if (localStorage.getItem('journey.started')) return
    localStorage.setItem('journey.started', '1')
    localStorage.setItem('kavendo_last_seen_version', JSON.stringify(version))
    localStorage.setItem('kavendo_pwa_prompt_dismissed', new Date().toISOString())
  }, CHANGELOG_RELEASES[0]?.version)
}

/** Its pages count their time from here. */
export const startClock = (context: BrowserContext) => context.clock.install({ time: new Date(SUNDAY_AT_TEN) })

/** No journey depends on the map's own service: every tile is an empty picture. */
const answerMapTiles = (context: BrowserContext) =>
  context.route(/tile\.openstreetmap\.org/, (route) =>
    route.fulfill({ contentType: 'image/svg+xml', body: '<svg xmlns="http://www.w3.org/2000/svg"/>' }),
  )

interface Journey {
  /** `test.use({ firstVisit: true })`: the app's news, its invitation to install it and its tours show. */
  firstVisit: boolean
  salon: Salon
  /** Opens the app as someone who signed in earlier, in the first of their businesses or the one named. */
  signIn: (account: Account, options?: { businessId?: string | null; page?: Page }) => Promise<void>
}

export const test = base.extend<Journey>({
  firstVisit: [false, { option: true }],
  extraHTTPHeaders: async ({ baseURL: _ }, use, info) => {
    await use({ 'x-demo-salon': `${info.testId}-${info.retry}-${info.repeatEachIndex}` })
  },
  salon: async ({ request, extraHTTPHeaders }, use) => {
    const salon = new Salon(extraHTTPHeaders?.['x-demo-salon'] ?? '', request)
    await salon.reset()
    await use(salon)
  },
  context: async ({ context, salon: _, firstVisit }, use) => {
    await startClock(context)
    await answerMapTiles(context)
    if (!firstVisit) await quietStart(context)
    await use(context)
  },
  signIn: async ({ page, salon }, use) => {
    await use(async (account, options = {}) => {
      const { accessToken, refreshToken } = await salon.tokens(account)
      const businessId =
        options.businessId === undefined
          ? (await salon.call<{ id: string }[]>(account, 'GET', '/business'))[0]?.id
          : options.businessId
      const target = options.page ?? page
      await target.addInitScript(
        ([access, refresh, business]) => {
          if (sessionStorage.getItem('journey.signedIn')) return
          sessionStorage.setItem('journey.signedIn', '1')
          localStorage.setItem('kavendo.auth.tokens', JSON.stringify({ access, refresh }))
          if (business) localStorage.setItem('kavendo_business', business)
        },
        [accessToken, refreshToken, businessId] as const,
      )
    })
  },
})

/** Persian text as a reader sees it: with or without half-spaces, it is the same word. */
export const withoutHalfSpaces = (text: string) => text.replaceAll('\u200c', '')

/** Matches a visible text whatever its half-spaces: `page.getByText(persian('کسب‌وکار'))`. */
export function persian(text: string, { exact = false } = {}): RegExp {
  const letters = [...withoutHalfSpaces(text)].map((letter) => letter.replace(/[.*+?^${}()|[\]\\]/g, '\\$&'))
  const pattern = letters.join('\u200c?')
  return new RegExp(exact ? `^\\s*${pattern}\\s*$` : pattern)
}

const byRole =
  (role: 'button' | 'combobox' | 'heading' | 'switch' | 'textbox', usual: { exact: boolean }) =>
  (within: Page | Locator, name: string, match = usual) =>
    within.getByRole(role, { name: persian(name, match) })

/** By its whole name; with `{ exact: false }` by a part of it. */
export const button = byRole('button', { exact: true })
export const heading = byRole('heading', { exact: true })
export const toggle = byRole('switch', { exact: true })
/** By a part of its label, which often ends in a hint; with `{ exact: true }` by all of it. */
export const field = byRole('textbox', { exact: false })
export const picker = byRole('combobox', { exact: false })

export const text = (within: Page | Locator, words: string) => within.getByText(persian(words))

export const toasts = (page: Page) => page.locator('[data-slot=toast]')

/** The open sheet, or the one with these words in its title. A toast has the role of a dialog too, and is none. */
export const sheet = (page: Page, title?: string, match = { exact: false }) =>
  page.getByRole('dialog', title ? { name: persian(title, match) } : {}).and(page.locator(':not([data-slot=toast])'))

/** Keeps the answers to some requests back, or to those of one method, until the returned function is called. */
export async function holdBack(page: Page, address: RegExp, method?: string): Promise<() => void> {
  let release = () => {}
  const released = new Promise<void>((resolve) => {
    release = resolve
  })
  await page.route(address, async (route) => {
    if (!method || route.request().method() === method) await released
    await route.continue()
  })
  return release
}

/** What waits for the line is sent by the time the salon has been read again. */
export async function reconnect(page: Page) {
  const readAgain = page.waitForResponse((answer) => answer.url().includes('/v1/business') && answer.ok())
  await page.context().setOffline(false)
  await readAgain
}

export const expect = plainExpect

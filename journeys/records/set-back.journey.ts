/*
 * Plays choices that are made, saved and then set back to what they were, while the first save is
 * still under way, lost, refused or waiting for a connection. The danger is that the form again
 * equals what it first loaded, although the service may hold something else by then. Three kinds
 * of choice run through the same three journeys from the CHOICES table, and the single ones below
 * cover roles, prices, performers and days. The stored state is read from the service before and
 * after, and faults or held requests are put in place before the save they concern.
 */
import type { Page } from '@playwright/test'
import { CONNECTION_ERROR_MESSAGE } from '../../src/shared/lib/api/api-errors'
import type { FeedbackSettings } from '../../src/shared/lib/api/openapi/records/feedback'
import type { BusinessPersonnel } from '../../src/shared/lib/api/openapi/records/personnel'
import type { WorkingHoursRow } from '../../src/shared/lib/api/openapi/records/scheduling'
import type { Service } from '../../src/shared/lib/api/openapi/records/services'
import { accounts, button, expect, field, holdBack, SALON, type Salon, test, text, toggle } from '../support/journey'

const { owner, specialist } = accounts
const WAITING = 'اتصال برقرار نیست. پس از وصل شدن، خودکار انجام می‌شود.'
const ADDRESS = 'https://maps.google.com/toranj'
/** The write is repeated for a while before it gives up. */
const AFTER_REPEATS = { timeout: 40_000 }

/**
 * Refuses so many reads that the page can't find out what is stored until the salon is healed.
 */
const READS_FAIL = { method: 'GET', refuse: { status: 500 }, times: 99 }

/**
 * One row of the table. After change and setBack the page must look as it did at the start, and
 * readStored must give a different value while the wrong choice is stored.
 */
interface Choice {
  what: string
  page: string
  /** What the page sends. */
  request: { method: string; path: string }
  /**
   * Runs before the page is opened, for a choice whose starting value has to be put there first.
   */
  prepare?: (salon: Salon) => Promise<unknown>
  /** The wrong one. */
  change: (page: Page) => Promise<void>
  setBack: (page: Page) => Promise<void>
  save: string
  readStored: (salon: Salon) => Promise<unknown>
  expectSetBack: (page: Page) => Promise<void>
}

const role = (page: Page, name: string) => button(page, name, { exact: false }).first()
const tuesday = (page: Page) => toggle(page, 'سه‌شنبه')
const googleField = (page: Page) => field(page, 'گوگل مپ')

const CHOICES: Choice[] = [
  {
    what: "a member's role",
    page: '/personnel/member-shiva/access',
    request: { method: 'PATCH', path: 'members/:userId/permissions' },
    change: (page) => role(page, 'مدیر').click(),
    setBack: (page) => role(page, 'متخصص').click(),
    save: 'ذخیره دسترسی‌ها',
    // Asked as the member herself, whose permissions these are, and sorted so that two answers
    // with the same codes compare as equal.
    readStored: async (salon) => (await salon.call<string[]>(specialist, 'GET', `${SALON}/permissions`)).sort(),
    expectSetBack: (page) => expect(role(page, 'متخصص')).toHaveAttribute('aria-pressed', 'true'),
  },
  {
    what: 'the address for reviews',
    page: '/customers/feedback/settings',
    request: { method: 'PUT', path: 'feedback/settings' },
    // Gives the field a known address, so that there is something to go back to.
    prepare: (salon) =>
      salon.call(owner, 'PUT', `${SALON}/feedback/settings`, {
        publicReviewEnabled: true,
        publicReviews: [{ platform: 'google', url: ADDRESS, isPrimary: true }],
      }),
    change: (page) => googleField(page).fill(`${ADDRESS}-wrong`),
    setBack: (page) => googleField(page).fill(ADDRESS),
    save: 'ذخیره تغییرات',
    readStored: async (salon) => {
      const { publicReviews } = await salon.call<FeedbackSettings>(owner, 'GET', `${SALON}/feedback/settings`)
      return publicReviews?.find(({ platform }) => platform === 'google')?.url
    },
    expectSetBack: (page) => expect(googleField(page)).toHaveValue(ADDRESS),
  },
  {
    what: "a day of the salon's week",
    page: '/settings/working-hours',
    request: { method: 'PUT', path: 'working-hours' },
    change: (page) => tuesday(page).click(),
    // The same click as in change: a switch pressed twice is back where it began.
    setBack: (page) => tuesday(page).click(),
    save: 'ذخیره ساعات کاری',
    readStored: async (salon) => {
      const days = await salon.call<WorkingHoursRow[]>(owner, 'GET', `${SALON}/working-hours`)
      return days.filter(({ isOpen }) => isOpen).map(({ dayOfWeek }) => dayOfWeek)
    },
    expectSetBack: (page) => expect(tuesday(page)).toBeChecked(),
  },
]

// The address takes another name here because page is the browser page in the tests below.
for (const { what, page: address, request, prepare, change, setBack, save, readStored, expectSetBack } of CHOICES) {
  test.describe(what, () => {
    // The key must match the service's own pattern, with its placeholders left in. A request that
    // has not been made yet has no entry and counts as 0.
    const countSent = async (salon: Salon) =>
      (await salon.calls())[`${request.method} /v1/business/:businessId/${request.path}`] ?? 0

    test.beforeEach(async ({ page, salon, signIn }) => {
      await prepare?.(salon)
      await signIn(owner)
      await page.goto(address)
      // Waits for the stored choice to be shown. A change made before that could be overwritten by
      // the loading page.
      await expectSetBack(page)
    })

    test('set back while it is being saved, it stays so and can be saved', async ({ page, salon }) => {
      const before = await readStored(salon)
      await change(page)
      // The pattern is matched against real addresses, so the placeholder for the user gives way
      // to any text. The hold has to be in place before the save is pressed.
      const release = await holdBack(page, new RegExp(request.path.replace(':userId', '.*')), request.method)
      await button(page, save).click()
      await expect(button(page, save)).toBeHidden()
      await setBack(page)
      release()
      // The wrong choice must reach the service first. Otherwise the comparison with the old state
      // below would hold even if the second save sent nothing.
      await expect.poll(() => readStored(salon)).not.toEqual(before)
      await button(page, save).click()
      await expect.poll(() => readStored(salon)).toEqual(before)
      // Form and service agree again, so there is nothing left to save.
      await expect(button(page, save)).toBeDisabled()
      await expectSetBack(page)
    })

    test('set back after its answer got lost, while nothing can be read, it can be saved', async ({ page, salon }) => {
      const before = await readStored(salon)
      const fault = { refuse: { status: 500 }, path: `/v1/business/:businessId/${request.path}` }
      // The write is carried out but answered with an error, and from then on the reads fail as
      // well. The page can't know whether its choice has been stored.
      await salon.fail({ ...fault, method: request.method, afterWork: true, next: { path: '/v1/*', ...READS_FAIL } })
      await change(page)
      await button(page, save).click()
      await expect(text(page, 'سرویس اکنون پاسخ‌گو نیست').first()).toBeVisible()
      await setBack(page)
      // The form looks as it did when it was loaded, yet saving has to stay possible, since the
      // wrong choice may be stored.
      await expect(button(page, save)).toBeEnabled()
      await salon.heal()
      // Shows that the lost save did its work, so the next one really has something to undo.
      expect(await readStored(salon)).not.toEqual(before)
      await button(page, save).click()
      await expect.poll(() => readStored(salon)).toEqual(before)
      await expect(button(page, save)).toBeDisabled()
      await expectSetBack(page)
    })

    test('set back and saved again offline, the first choice never leaves the phone', async ({
      page,
      context,
      salon,
    }) => {
      // The count is taken relative to this one, because preparing a row may already have sent the
      // same kind of request.
      const [before, sent] = [await readStored(salon), await countSent(salon)]
      await context.setOffline(true)
      await change(page)
      await button(page, save).click()
      await expect(text(page, WAITING)).toBeVisible()
      await setBack(page)
      await button(page, save).click()
      await expect(button(page, save)).toBeHidden()
      await context.setOffline(false)
      await expect(button(page, save)).toBeDisabled()
      // One request for two saves. As the stored state equals the old one, it was not the first
      // choice that was sent.
      await expect.poll(() => countSent(salon)).toBe(sent + 1)
      expect(await readStored(salon)).toEqual(before)
      await expectSetBack(page)
    })
  })
}

test('a role that was set back stays so when the answer to the first one gets lost', async ({
  page,
  salon,
  signIn,
}) => {
  const readCodes = async () => (await salon.call<string[]>(specialist, 'GET', `${SALON}/permissions`)).sort()
  const before = await readCodes()
  await signIn(owner)
  await page.goto('/personnel/member-shiva/access')
  const path = '/v1/business/:businessId/members/:userId/permissions'
  // The connection is cut after the work is done, again for the repeats, so the role is stored but
  // no answer arrives.
  await salon.fail({ method: 'PATCH', path, hangUp: 'after', times: 99 })
  await role(page, 'مدیر').click()
  await button(page, 'ذخیره دسترسی‌ها').click()
  await expect.poll(readCodes).not.toEqual(before)
  // Set back while the page is still repeating the first write, and before it has reported an
  // error.
  await role(page, 'متخصص').click()
  // Needs the longer limit, as the message comes only when the repeats have ended.
  await expect(text(page, CONNECTION_ERROR_MESSAGE)).toBeVisible(AFTER_REPEATS)
  await salon.heal()
  await button(page, 'ذخیره دسترسی‌ها').click()
  await expect.poll(readCodes).toEqual(before)
  await expect(role(page, 'متخصص')).toHaveAttribute('aria-pressed', 'true')
})

test("a service's form stays open for a price that was set back while it was being saved", async ({
  page,
  salon,
  signIn,
}) => {
  const readPrice = async () => (await salon.call<Service>(owner, 'GET', `${SALON}/services/toranj-ombre`)).price
  const before = await readPrice()
  await signIn(owner)
  await page.goto('/services/toranj-ombre/edit')
  const price = field(page, 'قیمت')
  // Taken from the field as it is formatted there, so that filling it in again gives exactly the
  // text that was loaded.
  const shown = await price.inputValue()
  await price.fill('5000000')
  const release = await holdBack(page, /services\/toranj-ombre/, 'PATCH')
  await button(page, 'ذخیره تغییرات').click()
  await price.fill(shown)
  release()
  // The first save has succeeded, but the form must neither close nor take over the saved price,
  // because a newer one stands in it.
  await expect(text(page, 'ذخیره شد.')).toBeVisible()
  await expect(price).toHaveValue(shown)
  await button(page, 'ذخیره تغییرات').click()
  await expect(page).toHaveURL('/services')
  expect(await readPrice()).toBe(before)
})

test("a price that was refused and set back doesn't write over a colleague's", async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/services/toranj-ombre/edit')
  const price = field(page, 'قیمت')
  const shown = await price.inputValue()
  const message = 'این قیمت پذیرفته نیست.'
  await salon.fail({ method: 'PATCH', path: '/v1/*', refuse: { status: 422, message } })
  await price.fill('5000000')
  await button(page, 'ذخیره تغییرات').click()
  await expect(text(page, message)).toBeVisible()
  await price.fill(shown)
  // The colleague's price comes after the refusal, while the form still shows the one it loaded.
  await salon.call(owner, 'PATCH', `${SALON}/services/toranj-ombre`, { price: 7_000_000 })
  // Another field has to differ so that there is something to save. The price was set back and
  // must not go along, or it would replace the 7,000,000.
  await field(page, 'توضیح').fill('با مشاوره')
  await button(page, 'ذخیره تغییرات').click()
  await expect(page).toHaveURL('/services')
  const stored = await salon.call<Service>(owner, 'GET', `${SALON}/services/toranj-ombre`)
  expect(stored).toMatchObject({ price: 7_000_000, description: 'با مشاوره' })
})

test('a colleague keeps the service that somebody else gave her after it was refused here', async ({
  page,
  salon,
  signIn,
}) => {
  const { name } = accounts.secondSpecialist
  async function readServices() {
    const parisa = await salon.call<BusinessPersonnel>(owner, 'GET', `${SALON}/personnel/member-parisa`)
    return parisa.assignedServices?.map(({ id }) => id) ?? []
  }
  await signIn(owner)
  await page.goto('/services/toranj-ombre/edit')
  const message = 'این همکار پذیرفته نیست.'
  await salon.fail({ method: 'PUT', path: '/v1/*', refuse: { status: 422, message } })
  await role(page, name).click()
  await button(page, 'ذخیره تغییرات').click()
  await expect(text(page, message)).toBeVisible()
  // The second press takes back the refused one, so the form has no change of its own left for
  // this colleague.
  await role(page, name).click()
  // The request replaces her whole list, so the services she already has are sent along with the
  // new one.
  const serviceIds = [...(await readServices()), 'toranj-ombre']
  await salon.call(owner, 'PUT', `${SALON}/personnel/member-parisa/services`, { serviceIds })
  await field(page, 'توضیح').fill('با مشاوره')
  await button(page, 'ذخیره تغییرات').click()
  await expect(page).toHaveURL('/services')
  expect(await readServices()).toEqual(serviceIds)
})

test('a day that was refused and set back stays as a colleague has made it since', async ({ page, salon, signIn }) => {
  const readWeek = () => salon.call<WorkingHoursRow[]>(owner, 'GET', `${SALON}/working-hours`)
  await signIn(owner)
  await page.goto('/settings/working-hours')
  const message = 'این ساعت پذیرفته نیست.'
  await salon.fail({ method: 'PUT', path: '/v1/*', refuse: { status: 422, message } })
  await tuesday(page).click()
  await button(page, 'ذخیره ساعات کاری').click()
  await expect(text(page, message)).toBeVisible()
  await tuesday(page).click()
  // The week is written as a whole, so the other days are sent back as they were read and only
  // Tuesday is closed.
  const theirs = (await readWeek()).map((day) => (day.dayOfWeek === 'tuesday' ? { ...day, isOpen: false } : day))
  await salon.call(owner, 'PUT', `${SALON}/working-hours`, { schedule: theirs })
  await toggle(page, 'چهارشنبه').click()
  await button(page, 'ذخیره ساعات کاری').click()
  // After the save the page has to show the colleague's closed Tuesday, not the open one she had
  // set back to.
  await expect(tuesday(page)).not.toBeChecked()
  const closed = (await readWeek()).filter(({ isOpen }) => !isOpen).map(({ dayOfWeek }) => dayOfWeek)
  // Tuesday was closed by the colleague and Wednesday here, while Friday was closed from the
  // start.
  expect(closed).toEqual(['tuesday', 'wednesday', 'friday'])
})

/*
 * Puts stored and new SMS drafts through saves that overlap with more typing, leaving the page, a
 * colleague's edits and a lost answer, and checks that what was typed survives. The browser acts
 * as the owner, while the colleague writes straight to the service as the receptionist. What the
 * page shows is then compared with what the service itself returns.
 */
import type { Page } from '@playwright/test'
import { CONNECTION_ERROR_MESSAGE } from '../../src/shared/lib/api/api-errors'
import type { SmsCampaign } from '../../src/shared/lib/api/openapi/records/sms'
import { accounts, button, expect, holdBack, SALON, type Salon, test, text, toasts } from '../support/journey'
import {
  A_MESSAGE,
  body,
  DRAFT,
  DRAFT_ID,
  loseAnswer,
  MESSAGES,
  MESSAGES_API,
  readNewMessages,
  review,
  title,
  write,
} from './message'

const { owner, receptionist } = accounts
const DRAFT_API = `${SALON}/sms/campaigns/${DRAFT_ID}`

const readDraft = (salon: Salon) => salon.call<SmsCampaign>(owner, 'GET', DRAFT_API)
const schedule = (page: Page) => page.getByRole('switch')

async function renameAsColleague(salon: Salon, name: string) {
  // All but the title goes back as just read, under the current version. The write so changes the
  // title alone and leaves an open page with an outdated version.
  const { version, body: words, scheduledAt } = await readDraft(salon)
  await salon.call(receptionist, 'PATCH', DRAFT_API, { version, title: name, body: words, scheduledAt })
}

/** Has the open page read its message again. */
async function readAgain(page: Page) {
  // '11:00' means eleven minutes, and on the page's clock alone; the service's time stays as it
  // is.
  await page.clock.fastForward('11:00')
  await page.context().setOffline(true)
  await page.context().setOffline(false)
}

test.beforeEach(async ({ signIn, salon }) => {
  await signIn(owner)
  await salon.control('/campaigns/hold-review')
})

test.describe('what is typed while a draft is being saved stays', () => {
  async function typeWhileSaving(page: Page) {
    // With no method given, the POST of a new draft is held as well as the PATCH of a stored one.
    // Neither goes on to the service before answer() is called.
    const answer = await holdBack(page, /sms\/campaigns/)
    await button(page, 'ذخیره پیش‌نویس').click()
    // The locked text field shows that the save has begun, so the title and the switch change too
    // late to be part of it.
    await expect(body(page)).toBeDisabled()
    await title(page).fill('عنوان تازه')
    await schedule(page).click()
    answer()
    await expect(toasts(page).filter({ hasText: 'ذخیره شد' })).toBeVisible()
  }
  const expectTyped = async (page: Page) => {
    await expect(body(page)).toBeEnabled()
    await expect(title(page)).toHaveValue('عنوان تازه')
    await expect(schedule(page)).toBeChecked()
  }

  test('in a stored one', async ({ page, salon }) => {
    await page.goto(DRAFT)
    await body(page).fill('متن من')
    await typeWhileSaving(page)
    await expectTyped(page)

    await schedule(page).click()
    await button(page, 'ذخیره پیش‌نویس').click()
    await expect.poll(() => readDraft(salon)).toMatchObject({ title: 'عنوان تازه', body: 'متن من' })
  })

  test('and in a new one, which then has a page of its own', async ({ page }) => {
    await page.goto(`${MESSAGES}/new`)
    await write(page, 'مشتریان ویژه')
    await typeWhileSaving(page)
    await expect(page).toHaveURL(A_MESSAGE)
    await expectTyped(page)
  })
})

test('a draft that is left while it is being saved shows what was entered, and the next save keeps both', async ({
  page,
  salon,
}) => {
  await page.goto(MESSAGES)
  const openDraft = () => button(page, 'یادآوری ترمیم', { exact: false }).click()
  await openDraft()
  await body(page).fill('متن من')
  // Only the PATCH waits, so the list and the draft can still be read. As the service hasn't got
  // the text yet, finding it on return means that the app kept it.
  const answer = await holdBack(page, /sms\/campaigns/, 'PATCH')
  await button(page, 'ذخیره پیش‌نویس').click()
  await page.goBack()
  await openDraft()
  await expect(body(page)).toHaveValue('متن من')
  await title(page).fill('عنوان تازه')
  answer()
  await expect.poll(() => readDraft(salon)).toMatchObject({ body: 'متن من' })
  await button(page, 'ذخیره پیش‌نویس').click()
  await expect.poll(() => readDraft(salon)).toMatchObject({ title: 'عنوان تازه', body: 'متن من' })
})

test("a colleague's changes to other fields are kept, and nobody hands in what she hasn't read", async ({
  page,
  salon,
}) => {
  await page.goto(DRAFT)
  await body(page).fill('متن من')
  await renameAsColleague(salon, 'عنوان همکار')
  await (await review(page)).click()
  await expect(toasts(page)).toHaveText(/تغییر کرده است/)
  await expect(title(page)).toHaveValue('عنوان همکار')
  await expect(body(page)).toHaveValue('متن من')
  // The draft starts at version 1 and the colleague's rename makes it 2, so the owner's press has
  // stored nothing.
  expect(await readDraft(salon)).toMatchObject({ status: 'DRAFT', version: 2 })

  await renameAsColleague(salon, 'عنوان دوم')
  await button(page, 'ذخیره پیش‌نویس').click()
  await expect(title(page)).toHaveValue('عنوان دوم')
  expect(await readDraft(salon)).toMatchObject({ title: 'عنوان دوم', body: 'متن من' })
})

test('what is being typed in a draft that a colleague hands in is kept as one draft of its own', async ({
  page,
  salon,
}) => {
  await page.goto(DRAFT)
  await body(page).fill('متن من')
  await salon.call(receptionist, 'POST', `${SALON}/sms/campaigns/submit`, { id: DRAFT_ID, version: 1 })
  await readAgain(page)
  await expect(text(page, 'این پیام دیگر پیش‌نویس نیست')).toBeVisible()
  await expect(body(page)).toHaveValue('متن من')
  // Saving now makes a copy, as the draft itself is handed in. The first press does create it, but
  // the page can't learn so; the second must find that copy instead of making another.
  await loseAnswer(salon, `${MESSAGES_API}/:id/duplicate`)
  await button(page, 'ذخیره پیش‌نویس').click()
  await expect(text(page, CONNECTION_ERROR_MESSAGE).first()).toBeVisible()
  await salon.heal()
  await button(page, 'ذخیره پیش‌نویس').click()
  await expect(text(page, 'پیام قبلی ثبت شده است')).toBeVisible()
  await expect(body(page)).toHaveValue('متن من')
  // The match also compares the array's length, so a second copy would fail here.
  expect(await readNewMessages(salon)).toMatchObject([{ body: 'متن من', status: 'DRAFT' }])
})

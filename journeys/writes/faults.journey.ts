import type { Page } from '@playwright/test'
import { accounts, button, expect, field, test, text, toggle } from '../support/journey'

const FAULT = { status: 500, message: 'سرویس از کار افتاد.' }

/** Writes whose own address doesn't tell, or not in the same form, what the record holds once they are done. */
for (const { title, page: address, request, change, done } of [
  {
    title: "the salon's week",
    page: '/settings/working-hours',
    request: { method: 'PUT', path: 'working-hours' },
    change: async (page: Page) => {
      await toggle(page, 'سه‌شنبه').click()
      await button(page, 'ذخیره ساعات کاری').click()
    },
    done: 'ساعات کاری کسب‌وکار ذخیره شد.',
  },
  {
    title: "a member's services",
    page: '/personnel/member-shiva/assignments',
    request: { method: 'PUT', path: 'personnel/:id/services' },
    change: async (page: Page) => {
      await button(page, 'کوتاهی مو', { exact: false }).click()
      await button(page, 'ذخیره').click()
    },
    done: 'پرسنل با موفقیت ویرایش شد',
  },
  {
    title: "the salon's web address",
    page: '/settings/website/publish',
    request: { method: 'PATCH', path: 'booking/slug' },
    change: async (page: Page) => {
      await button(page, 'ویرایش آدرس').click()
      await field(page, 'نام وب‌سایت').fill('new-door')
      await button(page, 'ذخیره آدرس').click()
    },
    done: 'آدرس وب‌سایت ذخیره شد.',
  },
]) {
  test(`when the service fails after it has stored ${title}, only the success is told`, async ({
    page,
    salon,
    signIn,
  }) => {
    await signIn(accounts.owner)
    await page.goto(address)
    const path = `/v1/business/:businessId/${request.path}`
    await salon.fail({ ...request, path, refuse: FAULT, afterWork: true })
    await change(page)
    await expect(text(page, done)).toBeVisible()
    expect(await text(page, FAULT.message).count()).toBe(0)
  })
}

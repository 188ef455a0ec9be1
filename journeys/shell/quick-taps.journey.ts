/*
 * Taps through four chains of buttons without a check in between, as a practised user would, to
 * show that no tap is swallowed while a page or sheet is changing. Each entry of the table becomes
 * one test with its own start address.
 */
import { accounts, expect, persian, test } from '../support/journey'
import { tapInTurn } from '../support/thumb'

const CUSTOMER = '/customers/toranj-customer-399'

/** What somebody taps who knows her way: each thing shows only once the tap before has counted. */
const SEQUENCES = [
  {
    title: 'one customer after the other',
    at: '/customers',
    taps: ['رویا حسینی', 'بازگشت', 'پریسا پناهی', 'بازگشت', 'رها فلاحی', 'بازگشت'],
    last: 'بهاره مقدم',
  },
  {
    title: 'a date of birth',
    at: CUSTOMER,
    taps: ['ویرایش تاریخ تولد', 'روز', '۱۲', 'ماه', 'خرداد', 'سال', '۱۳۵۵', 'ذخیره'],
    last: 'ویرایش تاریخ تولد',
  },
  {
    title: 'one field of a profile after the other',
    at: CUSTOMER,
    taps: ['ویرایش ایمیل', 'انصراف', 'ویرایش نام و نام خانوادگی', 'انصراف', 'ویرایش جنسیت', 'انصراف'],
    last: 'ویرایش یادداشت‌ها',
  },
  {
    title: 'the hours of a week',
    at: '/settings/working-hours',
    taps: ['شنبه، از ساعت', 'تایید', 'شنبه، تا ساعت', 'تایید', 'یکشنبه، از ساعت', 'تایید'],
    last: 'یکشنبه، تا ساعت',
  },
]

for (const { title, at, taps, last } of SEQUENCES) {
  test(`a quick thumb goes through ${title}, and every tap counts`, async ({ page, signIn }) => {
    await signIn(accounts.owner)
    await page.goto(at)
    const find = (name: string) => {
      const label = { name: persian(name) }
      // Some targets are buttons and others select boxes, and a name may match more than once, so
      // the first match of either role is taken.
      return page.getByRole('button', label).or(page.getByRole('combobox', label)).first()
    }
    for (const name of taps) await tapInTurn(find(name))
    // Looked for but not tapped: it stands for the next step and shows where the chain has led.
    await expect(find(last)).toBeVisible()
  })
}

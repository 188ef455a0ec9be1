/*
 * Takes lists of customers through the bulk import pages, from a workbook, a CSV file or the
 * phone's contacts. A list is checked first, which yields three figures, and a second press
 * imports the rows that passed. The tests compare what the page tells with what the service
 * stored: countImported searches for one family name, which is why the rows meant to be imported
 * share it. The owner is signed in before each test, so a test begins with its data or its page.
 */
import { writeFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import writeExcelFile from 'write-excel-file/node'
import { accounts, button, expect, heading, holdBack, type Salon, test, text } from '../support/journey'

const { owner } = accounts
const CUSTOMERS = '/business/toranj/customers'
const IMPORT = '/v1/business/:businessId/customers/import'
const HEADER = ['نام', 'شماره موبایل']

/**
 * Three figures in a fixed order: rows ready or stored, rows whose customer exists already, and
 * rows that failed.
 */
const figures = (page: Page) => page.getByRole('definition')
const chooser = (page: Page) => page.locator('input[type=file]')
/**
 * The type given says nothing about the content, so the page has only the file's name and its
 * bytes to go by. A string is written as UTF-8; a Buffer keeps its bytes, which lets a test pass
 * another encoding.
 */
const choose = (page: Page, name: string, content: string | Buffer) =>
  chooser(page).setInputFiles({ name, mimeType: 'application/octet-stream', buffer: Buffer.from(content) })

const countImported = async (salon: Salon) =>
  (await salon.call<unknown[]>(owner, 'GET', `${CUSTOMERS}?search=کامرانی`)).length

test.beforeEach(({ signIn }) => signIn(owner))

test('a workbook is checked and then imported once, although the first answer is lost', async ({
  page,
  salon,
}, info) => {
  // Stored beforehand, so that her row in the workbook counts as already known.
  await salon.call(owner, 'POST', CUSTOMERS, { name: 'مینا', phone: '09901110000' })
  const path = info.outputPath('customers.xlsx')
  // The phones come as text, as a numeric cell without its leading 0, and with +98; these three
  // are good. The fourth is the customer stored above, and the last, in exponent form, is refused.
  // That makes 3, 1 and 1.
  await writeExcelFile([
    HEADER,
    ['شهلا کامرانی', '09901110001'],
    ['شیدا کامرانی', 9901110002],
    ['شیرین کامرانی', '+98 990 111 0003'],
    ['مینا', '09901110000'],
    ['ترانه', '9.9011100E+09'],
  ]).toFile(path)
  await page.goto('/customers/create?mode=multiple')
  await button(page, 'افزودن از اکسل', { exact: false }).click()
  await chooser(page).setInputFiles(path)
  await expect(figures(page)).toHaveText(['۳', '۱', '۱'])
  await expect(page.getByText('۹۹۰۱۱۱۰۰۰۲', { exact: true })).toBeVisible()
  await button(page, 'جزئیات موارد ناموفق').click()
  // Rows are numbered as in the sheet: the header is row 1, so the fifth customer stands in row 6.
  await expect(page.getByText(/^۶ · .*معتبر نیست/)).toBeVisible()
  // Checking alone must store nobody.
  expect(await countImported(salon)).toBe(0)

  await button(page, 'بازگشت').click()
  await button(page, 'ادامه بررسی').click()

  // What was checked is what is imported, whatever becomes of the file meanwhile.
  await writeFile(path, 'saved again')
  // The three are stored but the answer is lost, so the page offers the same press again.
  await salon.fail({ method: 'POST', path: IMPORT, hangUp: 'after' })
  await button(page, 'ثبت ۳ مشتری').click()
  await expect(text(page, 'اتصال برقرار نیست. پس از اتصال دوباره تلاش کنید.')).toBeInViewport()
  await button(page, 'ثبت ۳ مشتری').click()
  await expect(heading(page, 'نتیجه ثبت')).toBeVisible()
  // The repeat must give the result of the first import. Taken for a new one, it would find the
  // three customers already there and no longer count them as stored.
  await expect(figures(page)).toHaveText(['۳', '۱', '۱'])
  expect(await countImported(salon)).toBe(3)

  await page.getByRole('link', { name: 'مشاهده مشتریان' }).click()
  await expect(button(page, 'کامرانی', { exact: false })).toHaveCount(3)
})

test('an import that is left while it runs tells how it ended; one that is left while it waits does not happen', async ({
  page,
  context,
  salon,
}) => {
  const list = (...phones: string[]) => ['name,phone', ...phones.map((phone) => `شهلا کامرانی,${phone}`)].join('\n')
  // The label carries the number of good rows, so the pattern leaves the number open.
  const submit = page.getByRole('button', { name: /^ثبت [۰-۹]+ مشتری$/ })
  const openImport = async (content: string) => {
    await button(page, 'افزودن از اکسل', { exact: false }).click()
    await choose(page, 'list.csv', content)
    await expect(submit).toBeEnabled()
  }
  await page.goto('/customers/create?mode=multiple')
  // The phone 12 is not valid, so three rows give a button for two.
  await openImport(list('09901110001', '09901110002', '12'))
  const release = await holdBack(page, /idempotencyKey/)
  await button(page, 'ثبت ۲ مشتری').click()
  await page.goBack()
  await expect(heading(page, 'روش افزودن مشتریان')).toBeVisible()
  await button(page, 'افزودن از اکسل', { exact: false }).click()
  await choose(page, 'list.csv', list('09901110004'))
  // The second list has to wait while the first import is still running, although its page was
  // left.
  await expect(button(page, 'در حال بارگذاری')).toBeDisabled()
  release()
  await expect(text(page, 'ثبت گروهی تمام شد: ۲ مشتری ثبت شد و ۱ ردیف ناموفق بود.')).toBeVisible()
  await expect(submit).toBeEnabled()
  await page.goBack()
  await button(page, 'خروج از صفحه').click()

  await openImport(list('09901110003'))
  // Cut before the press, so this import only waits, and leaving the page gives it up.
  await context.setOffline(true)
  await button(page, 'ثبت ۱ مشتری').click()
  await page.goBack()
  await button(page, 'خروج از صفحه').click()
  await expect(heading(page, 'روش افزودن مشتریان')).toBeVisible()
  await context.setOffline(false)
  // Sent after whatever would still wait.
  await openImport(list('09901110003'))
  // The same phone still counts as new, so the import that was given up did not happen. Had it
  // been sent, the middle figure would be 1.
  await expect(figures(page)).toHaveText(['۱', '۰', '۰'])
  expect(await countImported(salon)).toBe(2)
})

test('a list that is given up before it could be checked waits for nothing more', async ({ page, context }) => {
  await page.goto('/customers/create?mode=multiple')
  await button(page, 'افزودن از اکسل', { exact: false }).click()
  const chooseList = (phone: string) => choose(page, 'list.csv', `name,phone\nشهلا کامرانی,${phone}`)
  await chooseList('09901110001')
  await expect(button(page, 'ثبت ۱ مشتری')).toBeEnabled()
  await context.setOffline(true)
  // Checking needs the service too, so a list chosen offline waits, and its notice must go when
  // the page is left.
  await chooseList('09901110002')
  const waits = text(page, 'پس از وصل شدن، خودکار انجام می‌شود')
  await expect(waits).toBeVisible()
  await page.goBack()
  await button(page, 'خروج از صفحه').click()
  await expect(waits).toBeHidden()
})

test('a file that will not do is told why, and the template shows what will', async ({ page }) => {
  await page.goto('/customers/create/bulk/excel')
  // Each case gets one step further than the one before: the ending, the workbook, the rows, the
  // phone column, the letters. The bytes of the last are not valid UTF-8, as \xd3 opens a pair
  // that \xc7 cannot close.
  for (const [name, content, told] of [
    ['list.pdf', 'name', 'فایل با فرمت XLSX یا CSV انتخاب کنید.'],
    ['list.xlsx', 'no workbook', 'فایل خوانده نشد.'],
    ['list.csv', HEADER.join(), 'فایل ردیف مشتری ندارد.'],
    ['list.csv', 'name;phone\nsara;09901110001', 'ستون شماره پیدا نشد.'],
    ['list.csv', Buffer.from('name,phone\n\xd3\xc7\xd1\xc7,09901110001', 'latin1'), 'حروف فایل خوانا نیست.'],
  ] as const) {
    await choose(page, name, content)
    await expect(page.getByText(new RegExp(`^${told}`)).first()).toBeVisible()
    // After a refusal another file can be chosen at once, which the next round relies on.
    await expect(page.getByRole('button', { name: /^(انتخاب|تعویض) فایل$/ })).toBeEnabled()
  }
  await expect(button(page, 'بررسی دوباره')).toBeVisible()

  // Listened for before the click, or a quick download could be missed.
  const download = page.waitForEvent('download')
  await button(page, 'دانلود الگو').click()
  expect((await download).suggestedFilename()).toBe('customers-import-template.csv')
})

test('a long workbook is read although the page allows no workers, and listed twenty rows at a time', async ({
  page,
}) => {
  // The phones run from 120 to 127999, too short to be valid, so all 8000 rows fail and none can
  // be imported.
  const rows = Array.from({ length: 8000 }, (_, index) => [`مشتری ${index}`, `12${index}`])
  await page.goto('/customers/create/bulk/excel')
  await choose(page, 'long.xlsx', await writeExcelFile([HEADER, ...rows]).toBuffer())
  await expect(figures(page)).toHaveText(['۰', '۰', '۸٬۰۰۰'])
  await expect(text(page, 'مشتری آماده ثبت وجود ندارد.')).toBeVisible()
  await expect(page.getByRole('button', { name: /^ثبت/ })).toHaveCount(0)
  await button(page, 'نمایش ردیف‌های بیشتر').click()
  // Twenty rows at first and twenty more after one press.
  await expect(page.getByRole('main').getByRole('listitem')).toHaveCount(40)
})

test('contacts are picked, one is put aside, and the others are imported', async ({ page, salon }) => {
  await page.addInitScript(() => {
    // Each pick takes the next number: 501 contacts, one over the limit, and then 3. The second
    // contact is شیدا with +989901110002, the number shown later as ۰۹۹۰۱۱۱۰۰۰۲.
    const counts = [501, 3]
    const select = async () =>
      Array.from({ length: counts.shift() ?? 0 }, (_, index) => ({
        name: [`${['شهلا', 'شیدا', 'شیرین'][index % 3]} کامرانی`],
        tel: [`+98${9901110001 + index}`],
      }))
    Object.defineProperty(navigator, 'contacts', { value: { select } })
  })
  await page.goto('/customers/create/bulk/contacts')
  await button(page, 'انتخاب مخاطبین').click()
  await expect(text(page, 'حداکثر ۵۰۰ مخاطب')).toBeVisible()
  await button(page, 'انتخاب مخاطبین').click()
  // Nothing of the refused 501 may remain in the figures.
  await expect(figures(page)).toHaveText(['۳', '۰', '۰'])
  await button(page, 'کنار گذاشتن شیدا کامرانی با شماره ۰۹۹۰۱۱۱۰۰۰۲').click()
  await button(page, 'ثبت ۲ مشتری').dblclick()
  await expect(heading(page, 'نتیجه ثبت')).toBeVisible()
  expect(await countImported(salon)).toBe(2)
  // A second import sent by the double press would raise this count, even if the service stored
  // nobody twice.
  expect((await salon.calls())[`POST ${IMPORT}/contacts`]).toBe(3)
})

/*
 * Checks in a real browser that an editing sheet shows the value the service holds now, not the
 * one the page read earlier. Each entry of the table says how to reach a sheet and how someone
 * else changes the same value through the API, and two loops turn every entry into two tests. The
 * remaining tests take the customer's note as their example for lost connections and for touches
 * beside the sheet, and the last one follows the keyboard focus through three different sheets.
 */
import type { Page } from '@playwright/test'
import type { Customer } from '../../src/shared/lib/api/openapi/records/customers'
import { accounts, button, expect, field, SALON, type Salon, sheet, test, text } from '../support/journey'

/**
 * Serves as a note and as the website's address alike, so it has to stay valid as a slug: lower
 * case, no spaces.
 */
const NEWS = 'rose-24'

interface Sheet {
  what: string
  /** Opens the page that the sheet belongs to. */
  open: (page: Page) => Promise<void>
  /** What opens the sheet. */
  edit: string
  /**
   * Goes straight to the service, so the open page has sent nothing itself that would tell it of
   * the change.
   */
  colleagueChanges: (salon: Salon) => Promise<unknown>
}

/**
 * The tuple type promises at least one entry, so that the later tests can take the first without a
 * check for undefined.
 */
const SHEETS: [Sheet, ...Sheet[]] = [
  {
    what: "a customer's note",
    open: async (page) => {
      await page.goto('/customers')
      await button(page, 'مراجعه', { exact: false }).first().click()
    },
    edit: 'ویرایش یادداشت‌ها',
    // The page opens the first customer in its list and this asks for a list of one. Both must
    // come to the same customer, so the two orders have to agree.
    colleagueChanges: async (salon) => {
      const [newest] = await salon.call<Customer[]>(accounts.owner, 'GET', `${SALON}/customers?limit=1`)
      return salon.call(accounts.owner, 'PATCH', `${SALON}/customers/${newest?.id}`, { notes: NEWS })
    },
  },
  {
    what: "a member's note",
    // The void drops the response that goto resolves with, as the type asks for a promise of
    // nothing.
    open: async (page) => void (await page.goto('/personnel/member-shiva')),
    edit: 'ویرایش یادداشت‌ها',
    colleagueChanges: (salon) =>
      salon.call(accounts.manager, 'PATCH', `${SALON}/personnel/member-shiva`, { notes: NEWS }),
  },
  {
    what: "the website's address",
    open: async (page) => void (await page.goto('/settings/website/publish')),
    edit: 'ویرایش آدرس',
    colleagueChanges: (salon) => salon.call(accounts.owner, 'PATCH', `${SALON}/booking/slug`, { slug: NEWS }),
  },
]

for (const { what, open, edit, colleagueChanges } of SHEETS) {
  test(`on a page that has been open for long, ${what} is changed as it is now`, async ({ page, salon, signIn }) => {
    await signIn(accounts.owner)
    await open(page)
    // The button has to be there before the colleague acts. Otherwise the page might read the
    // value after the change, and the test would pass without proving anything.
    await expect(button(page, edit)).toBeVisible()
    await colleagueChanges(salon)
    await button(page, edit).click()
    await expect(field(sheet(page), '')).toHaveValue(NEWS)
  })
}

for (const { what, open, edit, colleagueChanges } of SHEETS) {
  test(`after a refusal, ${what} that was set back stays as a colleague has made it since`, async ({
    page,
    salon,
    signIn,
  }) => {
    // Locators are looked up at each use, so this one also finds the field of the sheet that is
    // opened the second time.
    const typed = field(sheet(page), '')
    const save = button(sheet(page), 'ذخیره', { exact: false })
    const message = 'این متن پذیرفته نیست.'
    // Counts what the page itself sends. The expected 1 is the refused save: once the text is set
    // back to what was shown, a second save has nothing to send and must not overwrite the
    // colleague.
    let sent = 0
    page.on('request', (request) => {
      if (request.method() === 'PATCH') sent++
    })
    await signIn(accounts.owner)
    await open(page)
    await button(page, edit).click()
    const shown = await typed.inputValue()
    await salon.fail({ method: 'PATCH', path: '/v1/*', refuse: { status: 422, message } })
    await typed.fill('rose')
    await save.click()
    await expect(text(page, message)).toBeVisible()
    await typed.fill(shown)
    await colleagueChanges(salon)
    // It may be grey.
    await save.click({ force: true })
    await page.keyboard.press('Escape')
    await expect(sheet(page)).toHaveCount(0)
    await button(page, edit).click()
    await expect(typed).toHaveValue(NEWS)
    expect(sent).toBe(1)
  })
}

test('a note that waits for the connection is shown when its sheet is opened again', async ({
  page,
  context,
  signIn,
}) => {
  const [{ open, edit }] = SHEETS
  await signIn(accounts.owner)
  await open(page)
  await button(page, edit).click()
  // Cut only now, since the page and its sheet need the connection to open.
  await context.setOffline(true)
  await field(sheet(page), '').fill(NEWS)
  await button(sheet(page), 'ذخیره', { exact: false }).click()
  // A disabled field shows that the save is under way and waiting, so Escape closes the sheet
  // without dropping it.
  await expect(field(sheet(page), '')).toBeDisabled()
  await page.keyboard.press('Escape')
  await expect(sheet(page)).toHaveCount(0)
  await button(page, edit).click()
  await expect(field(sheet(page), '')).toHaveValue(NEWS)
})

test('one touch beside the sheet costs no note that is being typed', async ({ page, signIn }) => {
  const [{ open, edit }] = SHEETS
  const note = field(sheet(page), '')
  // The point is 30 pixels below the top edge, which the open sheet must leave uncovered for the
  // touch to land beside it.
  const touchBeside = () => page.touchscreen.tap(195, 30)
  await signIn(accounts.owner)
  await open(page)
  await button(page, edit).tap()
  const stored = await note.inputValue()
  // Nothing has been typed yet, so one touch closes the sheet without a question.
  await touchBeside()
  await expect(sheet(page)).toHaveCount(0)

  await button(page, edit).tap()
  await note.fill(NEWS)
  await touchBeside()
  await button(page, 'ادامه ویرایش').tap()
  await expect(note).toBeFocused()
  await expect(note).toHaveValue(NEWS)

  // Going back with unsaved words asks the same question as a touch beside the sheet. Leaving
  // brings the stored note back, while the sheet's own cancel button below closes it at once.
  await page.goBack()
  await button(page, 'خروج بدون ذخیره').tap()
  await expect(sheet(page)).toHaveCount(0)
  await button(page, edit).tap()
  await expect(note).toHaveValue(stored)
  await note.fill(NEWS)
  await button(sheet(page), 'انصراف').tap()
  await expect(sheet(page)).toHaveCount(0)
})

test('by keyboard a sheet has the focus, and gives it back when it is closed', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 1280, height: 800 })
  await signIn(accounts.owner)
  const [note] = SHEETS
  // Without "as const" each pair would widen to an array of mixed values, and neither the function
  // nor the name could be used as such. The appointment page comes last because the steps after
  // the loop go on from there.
  for (const [open, name] of [
    [() => page.goto('/wallet'), 'افزایش اعتبار'],
    [() => note.open(page), note.edit],
    [() => page.goto('/appointments/create'), 'انتخاب مشتری'],
  ] as const) {
    await open()
    const opener = button(page, name, { exact: false })
    await expect(opener).toBeEnabled()
    await opener.press('Enter')
    // Matches the dialog itself or anything inside it, as either may take the focus.
    await expect(page.locator('[role=dialog]:focus, [role=dialog] :focus')).toBeVisible()
    await page.keyboard.press('Escape')
    await expect(sheet(page)).toBeHidden()
    await expect(opener).toBeFocused()
  }
  // The button that led to the customers is gone with the choice.
  await button(page, 'انتخاب مشتری', { exact: false }).press('Enter')
  await sheet(page).getByRole('listitem').first().getByRole('button').press('Enter')
  await expect(button(page, 'تغییر مشتری')).toBeFocused()
})

import { AxeBuilder } from '@axe-core/playwright'
import { expect, type Page, test } from '@playwright/test'
import { expectStill, openKit } from './kit-page'

// The list of findings tells all; a recording would copy the checker's whole source with every step.
test.use({ trace: 'off' })

/** Fails with the elements that would keep someone from using what now shows, or the given part of it. */
async function expectAccessible(page: Page, part = 'html') {
  // Colours half way through a fade have no contrast.
  await expectStill(page)
  const { violations } = await new AxeBuilder({ page })
    // Every rule runs, but what passes is not described, and no second page is opened to join frames that we don't have.
    .options({ resultTypes: ['violations'] })
    .setLegacyMode()
    .include(part)
    .analyze()
  const found = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical')
  expect(found.map(({ id, nodes }) => `${id}: ${nodes.map((node) => node.html).join('\n')}`)).toEqual([])
}

test.describe('nothing serious stands in the way of a screen reader', () => {
  for (const family of ['inputs', 'lists', 'screens', 'pages', 'dates']) {
    test(`among the ${family}`, async ({ page }) => {
      await openKit(page, family)
      await expectAccessible(page)
    })
  }

  test('among the charts', async ({ page }) => {
    await openKit(page, 'charts')
    await page.locator('[role=application] svg').first().waitFor()
    await expect(page.locator('[role=application]:not(:has(svg))')).toHaveCount(0)
    await expectAccessible(page)
  })

  test('in a long list', async ({ page }) => {
    await openKit(page, 'thousand')
    // The rows are all alike, and the checker walks even those that it is told to leave out.
    await page.evaluate(() => {
      for (const row of document.querySelectorAll('li:nth-child(n + 11)')) row.remove()
    })
    await expectAccessible(page)
  })

  for (const [role, name] of [
    ['combobox', 'شعبه‌ها'],
    ['combobox', 'برچسب'],
    ['button', 'برگه'],
    ['button', 'برگه یا پنجره'],
    ['button', 'پنجره'],
  ] as const) {
    test(`in what "${name}" opens`, async ({ page }) => {
      await openKit(page, 'inputs')
      await page.getByRole(role, { name, exact: true }).click()
      await expect(page.getByRole('dialog')).toBeVisible()
      await expectAccessible(page, '[data-base-ui-portal]')
    })
  }

  test('in the calendar and on the wheels of a picker', async ({ page }) => {
    await openKit(page, 'dates')
    await page.getByRole('article', { name: 'تاریخ و ساعت انتخاب‌شده' }).getByRole('combobox').click()
    await expect(page.getByRole('dialog', { name: 'انتخاب تاریخ' })).toBeVisible()
    await expectAccessible(page, '[data-base-ui-portal]')
    await page.getByRole('button', { name: 'انتخاب زمان' }).click()
    await expect(page.getByRole('dialog', { name: 'انتخاب زمان' })).toBeVisible()
    await expectAccessible(page, '[data-base-ui-portal]')
  })
})

/*
 * Drives drawn charts with the keyboard and compares what they show with what they speak through a
 * live region. Each test starts from a newly opened page and gets its chart from one helper, which
 * waits for the drawing. A chart needs the focus before the first key, because the page sends keys
 * to whatever holds it.
 */
import { expect, type Page, test } from '@playwright/test'
import { listen } from '../support/reader'
import { openKit } from './kit-page'

test.beforeEach(({ page }) => openKit(page, 'charts'))

/** A chart once it is drawn: until then a grey shape holds its place. */
async function findChart(page: Page, title: string) {
  const sample = page.getByRole('article', { name: title, exact: true })
  const chart = sample.getByRole('application')
  await chart.locator('svg').waitFor()
  return { chart, spoken: sample.locator('[aria-live]') }
}

test('the arrow keys walk through a chart, which shows and speaks each point', async ({ page }) => {
  const { chart, spoken } = await findChart(page, 'روند درآمد')
  await chart.focus()
  await page.keyboard.press('ArrowRight')
  await expect(spoken).toHaveText('۱. ۱۲/۰۹، درآمد: ۶٫۲ میلیون تومان')
  await page.keyboard.press('ArrowRight')
  await expect(spoken).toHaveText('۲. ۱۲/۱۰، درآمد: ۷٫۸ میلیون تومان')
  await expect(chart.getByText('۷٫۸ میلیون تومان')).toBeVisible()
  await page.keyboard.press('End')
  await expect(spoken).toHaveText('۷. ۱۲/۱۵، درآمد: ۱۸ میلیون تومان')
  await page.keyboard.press('Escape')
  await expect(spoken).toBeEmpty()
  await expect(chart.getByText('۱۸ میلیون تومان')).toBeHidden()
})

test('without keys a chart is heard point by point, and its drawing is silent', async ({ page }) => {
  await findChart(page, 'روند درآمد')
  const { texts } = await listen(page)
  expect(texts).toContain('۲. ۱۲/۱۰، درآمد: ۷٫۸ میلیون تومان')
  // The match is on whole entries: the date may be part of a point's sentence, but not be heard
  // alone as a label of the drawing.
  expect(texts).not.toContain('۱۲/۱۰')
})

test('the keys cross a heatmap in both directions', async ({ page }) => {
  const { chart, spoken } = await findChart(page, 'ساعات پرتردد')
  await chart.focus()
  // One step across and two down from where Home lands, so a key that moved along the wrong axis
  // would end on another cell.
  for (const key of ['Home', 'ArrowRight', 'ArrowDown', 'ArrowDown']) await page.keyboard.press(key)
  await expect(spoken).toHaveText('۱۰، دوشنبه، مقدار: ۸')
})

test('a name made of markup is shown as the text it is', async ({ page }) => {
  const alerts: string[] = []
  // With a listener attached Playwright no longer closes dialogs itself, so an alert left
  // undismissed would block the page.
  page.on('dialog', (dialog) => {
    alerts.push(dialog.message())
    return dialog.dismiss()
  })
  const { chart } = await findChart(page, 'روند درآمد پرسنل')
  await chart.focus()
  await page.keyboard.press('ArrowRight')
  await expect(chart.getByText('<img src=x onerror=alert(1)>')).toBeVisible()
  const { chart: donut } = await findChart(page, 'سهم خدمات')
  await donut.focus()
  for (const key of ['Home', 'ArrowRight', 'ArrowRight', 'ArrowRight', 'ArrowRight']) await page.keyboard.press(key)
  await expect(donut.getByText('<b onclick=alert(1)>اصلاح</b>')).toBeVisible()
  expect(alerts).toEqual([])
})

import type { Page } from '@playwright/test'
import { persian } from './journey'

/** At a desk the menu leads from page to page without a reload, so what was read before is still held. */
export async function openFromMenu(page: Page, entry: string) {
  await page.setViewportSize({ width: 1280, height: 800 })
  await page
    .getByText(persian(entry, { exact: true }))
    .first()
    .click()
}

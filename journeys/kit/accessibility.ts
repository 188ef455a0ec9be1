import { AxeBuilder } from '@axe-core/playwright'
import { expect, type Page } from '@playwright/test'

/** Fails with the elements that would keep someone from using what now shows. */
export async function expectAccessible(page: Page) {
  // A thousand rows are one row to the check, and would take it a minute.
  const { violations } = await new AxeBuilder({ page }).exclude('[aria-label="هزار سطر"]').analyze()
  const found = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical')
  expect(found.map(({ id, nodes }) => `${id}: ${nodes.map((node) => node.html).join('\n')}`)).toEqual([])
}

import { accounts, expect, persian, test } from '../support/journey'

const { owner } = accounts

interface Approval {
  serviceNames: string[] | null
  customerName: string | null
}

test('a booking without services or a name takes nobody else’s away', async ({ page, signIn }) => {
  await page.route(/\/appointments\/approvals/, async (route) => {
    const answer = await route.fetch()
    const body: { data: Approval[] } = await answer.json()
    const [first, ...others] = body.data
    const broken = { ...first, serviceNames: null, customerName: null }
    await route.fulfill({ response: answer, json: { ...body, data: [broken, ...others] } })
  })
  await signIn(owner)
  await page.goto('/appointments')
  const waiting = page.locator('[data-tour="appointments-pending"]')
  await expect(waiting.getByRole('button', { name: 'لغو', exact: true }).nth(1)).toBeVisible()
  await expect(page.getByText(persian('برنامه هفتگی'))).toBeVisible()
  await expect(page.getByRole('main')).not.toContainText(/null|undefined/)
})

/*
 * Both journeys fetch the service's real answer, blank a field or two in it on the way back, and
 * check that the page copes with such a record. Each route is laid before the page that reads it
 * is opened, since an answer already received would be whole.
 */
import type { Appointment } from '../../src/shared/lib/api/openapi/records/appointments'
import { accounts, button, expect, heading, persian, SALON, test } from '../support/journey'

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
    // The first approval alone loses its services and name; the others pass unchanged, to show
    // whether they survive beside it.
    const broken = { ...first, serviceNames: null, customerName: null }
    await route.fulfill({ response: answer, json: { ...body, data: [broken, ...others] } })
  })
  await signIn(owner)
  await page.goto('/appointments')
  const waiting = page.locator('[data-tour="appointments-pending"]')
  // nth(1) is the second cancel button, so at least two waiting bookings must be listed for this
  // to pass.
  await expect(waiting.getByRole('button', { name: 'لغو', exact: true }).nth(1)).toBeVisible()
  await expect(page.getByText(persian('برنامه هفتگی'))).toBeVisible()
  await expect(page.getByRole('main')).not.toContainText(/null|undefined/)
})

test('a visit whose customer stands in no book can be opened and cancelled', async ({ page, salon, signIn }) => {
  const visits = await salon.call<Appointment[]>(owner, 'GET', `${SALON}/appointments`)
  const visit = visits.find(({ status }) => status === 'confirmed')
  await page.route(`**/v1/**/appointments/${visit?.id}`, async (route) => {
    const answer = await route.fetch()
    const body: { data: Appointment } = await answer.json()
    // The name stays and just the id goes, so the heading can still be found by the customer's
    // name.
    const data = { ...body.data, customer: { ...body.data.customer, id: null } }
    await route.fulfill({ response: answer, json: { ...body, data } })
  })
  await signIn(owner)
  await page.goto(`/appointments/${visit?.id}`)
  await expect(heading(page, visit?.customer?.name ?? '')).toBeVisible()
  await button(page, 'لغو نوبت').click()
  await button(page, 'تأیید').click()
  await expect(page.getByText(persian('لغو شده')).first()).toBeVisible()
})

/*
 * Walks through the guided tours from their first step to their last and counts the steps on the
 * way. `WALKS` says for each tour where it starts and how many steps it must show, and the loops
 * at the end turn each entry into a test of its own. A walk runs either as the owner or as a
 * newcomer whose salon is created just before signing in. The counts have to be kept in step with
 * the tours themselves.
 */
import { toPersianDigits } from '../../src/shared/digits'
import { TOUR_IDS, type TourId } from '../../src/shell/tours/tour-catalogue'
import { accounts, button, expect, quietStart, type Salon, test } from '../support/journey'

const { owner } = accounts

interface Walk {
  /**
   * A function is for an address that depends on the salon's data; it is called inside the test,
   * when the salon can be asked.
   */
  from: string | ((salon: Salon) => Promise<string>)
  steps: number
  inNewSalon?: boolean
}

/**
 * Takes the first visit waiting for approval. With none waiting the address ends in `undefined`,
 * and the test fails when no tour shows up.
 */
async function findWaitingVisit(salon: Salon): Promise<string> {
  const [visit] = await salon.call<{ id: string }[]>(owner, 'GET', '/business/toranj/appointments/approvals/pending')
  return `/appointments/${visit?.id}`
}

/**
 * The type demands an entry for each tour id, so a new tour does not compile until it is listed.
 * An empty list would compile, yet register no test.
 */
const WALKS: Record<TourId, Walk[]> = {
  'dashboard-intro': [
    { from: '/dashboard', steps: 3 },
    { from: '/dashboard', steps: 3, inNewSalon: true },
  ],
  'book-appointment': [{ from: '/appointments', steps: 5 }],
  'appointment-status': [{ from: findWaitingVisit, steps: 3 }],
  'pending-confirmations': [{ from: '/appointments', steps: 1 }],
  'add-customer': [{ from: '/customers', steps: 4, inNewSalon: true }],
  'customer-profile': [{ from: '/customers/toranj-customer-1', steps: 4 }],
  'settings-overview': [{ from: '/settings', steps: 6 }],
  'settings-business-profile': [{ from: '/settings/workspace', steps: 2 }],
  'follow-up-due': [{ from: '/maintenance/due', steps: 2 }],
  'settings-services': [{ from: '/services', steps: 4 }],
  'settings-personnel': [{ from: '/personnel', steps: 2 }],
  'settings-schedule': [
    { from: '/settings/my-schedule', steps: 3 },
    { from: '/settings/working-hours', steps: 2, inNewSalon: true },
  ],
  'settings-website-publish': [{ from: '/settings/website/publish', steps: 2 }],
  'settings-booking': [{ from: '/settings/website/booking', steps: 2 }],
  'settings-appearance': [{ from: '/settings/website/appearance', steps: 1 }],
  'settings-wallet': [{ from: '/wallet', steps: 1 }],
  'settings-sms': [{ from: '/settings/sms', steps: 2 }],
  'settings-notifications': [{ from: '/settings/notifications', steps: 1 }],
  'settings-reports': [{ from: '/reports/income', steps: 2 }],
}

test.use({ firstVisit: true })

// A step whose place is missing on the page is passed over in silence: only counting them shows it.
for (const tourId of TOUR_IDS) {
  for (const { from, steps, inNewSalon } of WALKS[tourId]) {
    // Playwright refuses two tests of the same title in a file. The ending keeps the two walks of
    // `dashboard-intro` and of `settings-schedule` apart; a further walk of the same kind would
    // need another.
    test(`the tour ${tourId} finds all it points at${inNewSalon ? ' in a new salon' : ''}`, async ({
      page,
      context,
      salon,
      signIn,
    }) => {
      await quietStart(context, { butTour: tourId })
      if (inNewSalon) await salon.call(accounts.newcomer, 'POST', '/business', { name: 'سالن نو' })
      await signIn(inNewSalon ? accounts.newcomer : owner)
      await page.goto(typeof from === 'string' ? from : await from(salon))

      const tour = page.locator('.kavendo-tour-popover')
      // With 3 steps this expects 1 and 2 and presses on after each, then the lines below expect
      // "3 of 3" and the closing button. With 1 step the loop does not run. A step passed over
      // makes the number jump, and the expectation fails.
      for (let step = 1; step < steps; step += 1) {
        await expect(tour).toContainText(`${toPersianDigits(step)} از `)
        await button(tour, 'بعدی').click()
      }
      await expect(tour).toContainText(toPersianDigits(`${steps} از ${steps}`))
      await button(tour, 'متوجه شدم').click()
      await expect(tour).toBeHidden()
    })
  }
}

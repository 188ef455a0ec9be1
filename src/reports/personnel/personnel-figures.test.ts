/*
 * Checks the sums and the choice of the best member with two rows, of which only the first is also
 * on the leaderboard.
 */
import { expect, test } from 'vitest'
import { summarizePersonnel } from './personnel-figures'

const rates = { noShowRate: 0, cancellationRate: 0 }
const shiva = { personnelId: 'a', personnelName: 'شیوا', revenue: 500, completedAppointments: 3, ...rates }
const parisa = { personnelId: 'b', personnelName: 'پریسا', revenue: 200, completedAppointments: 4, ...rates }

test('the totals are the rows’ sums, and only a ranked member can be the best', () => {
  const statistics = { personnel: [shiva, parisa], leaderboard: [{ ...shiva, rank: 1, tier: 'top' as const }] }
  expect(summarizePersonnel({ ...statistics, topPerformerId: 'a' })).toEqual({
    members: 2,
    revenue: 700,
    completed: 7,
    topPerformer: 'شیوا',
  })
  // Member 'b' has a row in `personnel`, but the name is looked up on the leaderboard alone, so
  // none is found.
  expect(summarizePersonnel({ ...statistics, topPerformerId: 'b' }).topPerformer).toBeUndefined()
})

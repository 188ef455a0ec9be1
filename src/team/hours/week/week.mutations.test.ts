/*
 * Runs the two week mutations through a real query client against a fake service whose weeks live
 * in one shared object. Each `PUT` replaces a whole week there and the next `GET` answers with it,
 * so the tests can show what a read followed by a write leaves behind. The second test resets the
 * business's week itself, while the query cache is cleared after each test.
 */
import { MutationObserver, QueryClient } from '@tanstack/react-query'
import { afterEach, expect, test } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeRequest, installFakeService, ok } from '@/session/fake-service'
import { availableSlotsQueryKeys } from '@/session/query-keys'
import { businessWorkingHoursQueryKeys } from '@/session/salon/working-hours.query'
import type { Weekday } from '@/shared/lib/api/openapi/enumerations'
import type { WeekSchedule, WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { changeBusinessWeekMutation, changePersonnelWeekMutation, type WeekMutation } from './week.mutations'

const closed = (dayOfWeek: Weekday): WorkingHoursRow => ({ dayOfWeek, isOpen: false })
const getClosedDays = (week: readonly WorkingHoursRow[]) =>
  week.filter(({ isOpen }) => !isOpen).map(({ dayOfWeek }) => dayOfWeek)

const weeks: Record<'business' | 'member', WorkingHoursRow[]> = { business: [closed('friday')], member: [] }
const store = (name: keyof typeof weeks) => (request: FakeRequest) => {
  // Replaces the list instead of merging, so a day lost by the mutation is lost here too. `ok()`
  // carries no week, which makes the business mutation fall back to the schedule it sent.
  weeks[name] = (request.body as WeekSchedule).schedule
  return ok()
}
installFakeService(apiClient.instance, {
  'GET /v1/business/b/working-hours': () => ok(weeks.business),
  'PUT /v1/business/b/working-hours': store('business'),
  'GET /v1/business/b/personnel/a/working-hours': () => ok(weeks.member),
  'PUT /v1/business/b/personnel/a/working-hours': store('member'),
})

const cache = new QueryClient()
afterEach(() => cache.clear())
const change = (mutation: WeekMutation, day: Weekday) => new MutationObserver(cache, mutation).mutate([closed(day)])

test('days that are changed side by side are all kept, show at once, and free slots are read again', async () => {
  // An entry must exist beforehand, or there would be no query state to find invalidated.
  cache.setQueryData(availableSlotsQueryKeys.all, [])
  const week = changeBusinessWeekMutation('b')
  // Both start from a week with Friday closed. The shared scope makes the second read wait for the
  // first write, so it finds Tuesday closed as well; reading at once, it would store Tuesday as
  // open again.
  await Promise.all([change(week, 'tuesday'), change(week, 'wednesday')])
  expect(getClosedDays(weeks.business)).toEqual(['tuesday', 'wednesday', 'friday'])
  expect(cache.getQueryData(businessWorkingHoursQueryKeys.byBusiness('b'))).toEqual(weeks.business)
  expect(cache.getQueryState(availableSlotsQueryKeys.all)?.isInvalidated).toBe(true)
})

test("a member's first own week starts from the business's, her next one from her own", async () => {
  weeks.business = [closed('friday')]
  await change(changePersonnelWeekMutation('b', 'a'), 'monday')
  // With the business's Friday open again, a closed Friday in the result can come from her own
  // stored week alone.
  weeks.business = []
  await change(changePersonnelWeekMutation('b', 'a'), 'sunday')
  expect(getClosedDays(weeks.member)).toEqual(['sunday', 'monday', 'friday'])
})

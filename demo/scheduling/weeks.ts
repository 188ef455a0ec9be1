/*
 * Serves the weekly hours of a business and of its members, to read and to replace. A new week
 * passes the schema and then readWeek; a member's week is also held against that of the business.
 * Any refusal is thrown before put, so a week is stored whole or not at all.
 */
import { z } from 'zod'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { openingSpan, WEEKDAYS } from '../hours'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import { invalid, notAllowed } from '../http/refusal'
import type { StoredMember } from '../salon'

/**
 * Closed days may come without times; readWeek asks for them on open ones.
 */
const time = z.iso.datetime({ offset: true, message: 'ساعت معتبر نیست.' }).nullish()
const weekSchema = z.object({
  schedule: z.array(
    z.object({
      dayOfWeek: z.enum(WEEKDAYS),
      isOpen: z.boolean(),
      openTime: time,
      closeTime: time,
      breakStartTime: time,
      breakEndTime: time,
    }),
  ),
})

const refuseWeek = (message: string) => invalid({ schedule: [message] })

function readWeek({ read }: BusinessCall): WorkingHoursRow[] {
  const { schedule } = read(weekSchema)
  // Two Mondays leave one entry in the set for two in the list.
  const weekdays = new Set(schedule.map(({ dayOfWeek }) => dayOfWeek))
  if (weekdays.size < schedule.length) throw refuseWeek('هر روز هفته فقط یک بار می‌تواند بیاید.')
  for (const day of schedule.filter(({ isOpen }) => isOpen)) {
    if (!day.openTime || !day.closeTime) throw refuseWeek('برای روزهای باز، ساعت شروع و پایان لازم است.')
    const [from, to] = openingSpan(day)
    if (to <= from) throw refuseWeek('ساعت پایان کار باید پس از ساعت شروع باشد.')
  }
  return schedule
}

/**
 * A closed day fits any business week, and hours that start or end exactly at the limits pass.
 */
function requireInside(day: WorkingHoursRow, businessWeek: readonly WorkingHoursRow[]): void {
  if (!day.isOpen) return
  const businessDay = businessWeek.find(({ dayOfWeek }) => dayOfWeek === day.dayOfWeek)
  const [from, to] = openingSpan(day)
  // If the business's week leaves this weekday out, businessDay is undefined and only the span
  // that openingSpan gives for it sets the limits.
  const [opening, closing] = openingSpan(businessDay)
  if (businessDay?.isOpen === false || from < opening || to > closing) {
    throw refuseWeek('ساعات پرسنل بیرون از ساعات کاری کسب‌وکار است.')
  }
}

/**
 * With self_manage a member may change just their own hours; personnel.update covers anybody's.
 * The lookup comes first because the rule depends on whose record it is.
 */
function findColleague({ salon, member, can, find }: BusinessCall): StoredMember {
  const found = find(salon.members)
  const isOwn = found.id === member.id && can('personnel.working_hours.self_manage')
  if (!isOwn && !can('personnel.update')) throw notAllowed()
  return found
}

export const weekEndpoints: readonly Endpoint[] = [
  inBusiness('GET /working-hours', ['working_hours.read', 'appointment.read'], ({ business }) => business.schedule),

  inBusiness('PUT /working-hours', 'business.settings.update', (call) => {
    const schedule = readWeek(call)
    return call.salon.businesses.put({ ...call.business, schedule }).schedule
  }),

  inBusiness(
    'GET /personnel/:id/working-hours',
    ['personnel.read', 'personnel.working_hours.self_manage'],
    ({ salon, find }) => find(salon.members).schedule,
  ),

  inBusiness(
    'PUT /personnel/:id/working-hours',
    ['personnel.update', 'personnel.working_hours.self_manage'],
    (call) => {
      // Settles the right to write before the week is read, so a caller without it hears nothing
      // about the hours.
      const colleague = findColleague(call)
      const schedule = readWeek(call)
      for (const day of schedule) requireInside(day, call.business.schedule)
      return call.salon.members.put({ ...colleague, schedule }).schedule
    },
  ),
]

/*
 * Books a visit straight at the service, without a screen: it reads the day's slots as the owner,
 * then posts the first one that is free.
 */
import type { Appointment } from '../../src/shared/lib/api/openapi/records/appointments'
import { accounts, SALON, type Salon } from './journey'

const { owner } = accounts
/**
 * The day after SUNDAY_AT_TEN; the two have to move together.
 */
const TOMORROW = '2026-05-11'

/** A haircut at the day's first free time. */
export async function bookVisit(salon: Salon, customerId: string, day = TOMORROW) {
  const slots = await salon.call<{ startTime: string; isAvailable: boolean }[]>(
    owner,
    'GET',
    `${SALON}/appointments/slots?date=${day}&serviceIds=toranj-haircut`,
  )
  const scheduledDate = slots.find(({ isAvailable }) => isAvailable)?.startTime
  const visit = { customerId, serviceIds: ['toranj-haircut'], scheduledDate }
  return salon.call<Appointment>(owner, 'POST', `${SALON}/appointments`, visit)
}

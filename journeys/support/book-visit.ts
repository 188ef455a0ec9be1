import type { Appointment } from '../../src/shared/lib/api/openapi/records/appointments'
import { accounts, SALON, type Salon } from './journey'

const { owner } = accounts

/** A haircut, tomorrow at the first free time. */
export async function bookVisit(salon: Salon, customerId: string) {
  const slots = await salon.call<{ startTime: string; isAvailable: boolean }[]>(
    owner,
    'GET',
    `${SALON}/appointments/slots?date=2026-05-11&serviceIds=toranj-haircut`,
  )
  const scheduledDate = slots.find(({ isAvailable }) => isAvailable)?.startTime
  const visit = { customerId, serviceIds: ['toranj-haircut'], scheduledDate }
  return salon.call<Appointment>(owner, 'POST', `${SALON}/appointments`, visit)
}

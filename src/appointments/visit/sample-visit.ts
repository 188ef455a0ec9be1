import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'

/** For tests: a confirmed visit of one customer, from 10:00 to 11:00 on 10 March 2026 in Tehran. */
export function sampleVisit(changes: Partial<Appointment> = {}): Appointment {
  return {
    id: 'visit',
    status: 'confirmed',
    source: 'manual',
    scheduledDate: '2026-03-10T06:30:00.000Z',
    services: [{ id: 'cut', name: 'کوتاهی مو', duration: 60 }],
    customer: { id: 'customer', name: 'سارا محمدی', phone: '09121234567' },
    ...changes,
  }
}

/** The same visit at another time. */
export const visitAt = (id: string, start: Date, changes: Partial<Appointment> = {}): Appointment =>
  sampleVisit({ id, scheduledDate: start.toISOString(), ...changes })

import type { AppointmentService } from '@/shared/lib/api/openapi/records/appointments'
import { getServiceMinutes } from '../visit/visit-segments'

/** What the services take and cost together: minutes and rials. */
export const getVisitTotals = (services: readonly AppointmentService[]) => ({
  duration: services.reduce((sum, service) => sum + getServiceMinutes(service), 0),
  price: services.reduce((sum, { price }) => sum + (price ?? 0), 0),
})

/*
 * Reads and replaces the weekly working hours kept on the business record.
 */
import { z } from 'zod'
import { WEEKDAYS } from '../hours'
import { type Endpoint, inBusiness } from '../http/endpoint'

/**
 * Null and a missing value both pass, so a day can come without times or a break.
 */
const time = z.iso.datetime({ offset: true, message: 'ساعت معتبر نیست.' }).nullish()
export const weekSchema = z.object({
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

export const schedulingEndpoints: readonly Endpoint[] = [
  inBusiness('GET /working-hours', ['working_hours.read', 'appointment.read'], ({ business }) => business.schedule),

  inBusiness('PUT /working-hours', 'business.settings.update', ({ salon, business, read }) => {
    const { schedule } = read(weekSchema)
    // The sent week replaces the stored one whole; nothing is merged day by day.
    return salon.businesses.put({ ...business, schedule }).schedule
  }),
]

/*
 * Finds the free start times of a local day. The server is asked by UTC date, so a loader fetches
 * the dates that the day touches, merges their slots and picks the scheduling context that goes
 * with them. The hook wraps one such loader in a query and gives empty slots until there is an
 * answer.
 */
import { useQuery } from '@tanstack/react-query'
import type { BusinessId } from '@/session/business-query-gate'
import { appointmentsApi } from '@/session/operations'
import { isErrorWithoutData, requireBusinessId } from '@/session/query-helpers'
import { availableSlotsQueryKeys } from '@/session/query-keys'
import { useBusinessQueryEnabled } from '@/session/WorkspaceContext'
import { getDayWindow } from '@/shared/time-windows'
import { type DaySlots, EMPTY_DAY_SLOTS, getUtcDatesOfLocalDay, mergeDaySlots, parseSlotsResponse } from './slots'

interface SlotsQuestion {
  businessId: string
  serviceIds: string[]
  personnelId?: string
  excludeAppointmentId?: string
}

/** Reads days for one question. Neighbouring days share a UTC date, which is asked for once in the loader's life. */
export function createSlotsLoader(question: SlotsQuestion, signal?: AbortSignal): (day: Date) => Promise<DaySlots> {
  // Holds promises and not results, so days read at the same moment share a request that is still
  // under way.
  const answers = new Map<string, Promise<DaySlots>>()
  const readDate = (date: string) => {
    const answer =
      answers.get(date) ??
      appointmentsApi.getBusinessAvailableSlots({ ...question, date }, { signal }).then(parseSlotsResponse)
    answers.set(date, answer)
    return answer
  }
  return async (day) => {
    // At UTC+3:30, 10 March runs from 20:30 UTC on the 9th to 20:30 on the 10th, so it needs both
    // dates; 11 March then asks just for the 11th.
    const parts = await Promise.all(getUtcDatesOfLocalDay(day).map(readDate))
    const slots = mergeDaySlots(
      day,
      parts.flatMap((part) => part.slots),
    )
    // The context comes from the answer that holds the day's first slot. With no slots, nothing
    // matches and any answer's context will do, or else null.
    const source = parts.find((part) => part.slots.some(({ startTime }) => startTime === slots[0]?.startTime))
    const anyContext = parts.find((part) => part.schedulingContext)?.schedulingContext
    return { slots, schedulingContext: source?.schedulingContext ?? anyContext ?? null }
  }
}

export interface AvailableSlotsParams {
  businessId: BusinessId
  day: Date
  serviceIds: string[]
  locationId?: string | null
  personnelId?: string | null
  excludeAppointmentId?: string | null
  enabled?: boolean
}

/** The start times of one day. Another day, cart, member or place starts empty: old times must not be there to press. */
export function useAvailableSlots(params: AvailableSlotsParams) {
  const { businessId, day, serviceIds, enabled = true } = params
  // A blank id trims to an empty string, which the spreads below leave out of the request.
  const [locationId, personnelId, excludeAppointmentId] = [
    params.locationId?.trim(),
    params.personnelId?.trim(),
    params.excludeAppointmentId?.trim(),
  ]
  const { from, to } = getDayWindow(day)
  const prerequisitesMet = serviceIds.length > 0
  const canRun = useBusinessQueryEnabled({ businessId, enabled: enabled && prerequisitesMet })
  const query = useQuery({
    queryKey: availableSlotsQueryKeys.panel({
      businessId,
      date: `${from}/${to}`,
      serviceIds,
      locationId,
      personnelId,
      excludeAppointmentId,
    }),
    // Each run makes a new loader, so a refetch really asks again.
    queryFn: ({ signal }) =>
      createSlotsLoader(
        {
          businessId: requireBusinessId(businessId),
          serviceIds,
          ...(personnelId && { personnelId }),
          ...(excludeAppointmentId && { excludeAppointmentId }),
        },
        signal,
      )(day),
    enabled: canRun,
  })
  // A query that may not run stays pending, so `canRun` keeps an empty cart from looking like
  // endless loading.
  return {
    ...(query.data ?? EMPTY_DAY_SLOTS),
    isLoading: canRun && query.isPending,
    isError: isErrorWithoutData(query),
    refetch: query.refetch,
    prerequisitesMet,
  }
}

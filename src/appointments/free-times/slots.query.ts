/*
 * Reads the free times of a local day, which may need several UTC dates, and keeps them in the
 * query cache. createSlotsLoader does the reading and merging; daySlotsQuery wraps it for the
 * cache. The hook shows one day from that cache, while createSharedSlotsLoader serves callers that
 * walk through many days and both reads from and writes to the same entries.
 */
import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query'
import { appointmentsApi } from '@/session/operations'
import { isUnreadable } from '@/session/query-helpers'
import { availableSlotsQueryKeys } from '@/session/query-keys'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import { getDayWindow } from '@/shared/time/time-windows'
import { useCurrentMinute } from '../use-current-minute'
import {
  type DaySlots,
  EMPTY_DAY_SLOTS,
  getUtcDatesOfLocalDay,
  isAhead,
  mergeDaySlots,
  parseSlotsResponse,
} from './slots'

interface SlotsQuestion {
  businessId: string
  serviceIds: string[]
  personnelId?: string
  excludeAppointmentId?: string
}

/** Reads days for one question. Neighbouring days share a UTC date, which is asked for once in the loader's life. */
export function createSlotsLoader(question: SlotsQuestion, signal?: AbortSignal): (day: Date) => Promise<DaySlots> {
  const answers = new Map<string, Promise<DaySlots>>()
  // The promise is stored, not its result, so days that are read at the same moment share a
  // request that is still running.
  const readDate = (date: string) => {
    const answer =
      answers.get(date) ??
      appointmentsApi.getBusinessAvailableSlots({ ...question, date }, { signal }).then(parseSlotsResponse)
    answers.set(date, answer)
    return answer
  }
  return async (day) => {
    const parts = await Promise.all(getUtcDatesOfLocalDay(day).map(readDate))
    const slots = mergeDaySlots(
      day,
      parts.flatMap((part) => part.slots),
    )
    // The context is taken from the answer that holds the earliest kept slot, since the dates may
    // carry different ones. When no slot is kept, or that answer has no context, the first context
    // found in any answer is used.
    const source = parts.find((part) => part.slots.some(({ startTime }) => startTime === slots[0]?.startTime))
    const anyContext = parts.find((part) => part.schedulingContext)?.schedulingContext
    return { slots, schedulingContext: source?.schedulingContext ?? anyContext ?? null }
  }
}

export interface AvailableSlotsParams {
  businessId: string
  day: Date
  serviceIds: string[]
  personnelId?: string | null
  excludeAppointmentId?: string | null
}

function daySlotsQuery({ businessId, day, serviceIds, ...choice }: AvailableSlotsParams) {
  const personnelId = choice.personnelId?.trim()
  const excludeAppointmentId = choice.excludeAppointmentId?.trim()
  // The day enters the key as the bounds of its window, so the hour within the Date that the
  // caller passes makes no separate entry.
  const { from, to } = getDayWindow(day)
  return queryOptions({
    queryKey: availableSlotsQueryKeys.panel({
      businessId,
      date: `${from}/${to}`,
      serviceIds,
      personnelId,
      excludeAppointmentId,
    }),
    queryFn: ({ signal }) => {
      // Blank or missing ids are left out of the request altogether rather than sent empty.
      const question = {
        businessId,
        serviceIds,
        ...(personnelId && { personnelId }),
        ...(excludeAppointmentId && { excludeAppointmentId }),
      }
      return createSlotsLoader(question, signal)(day)
    },
  })
}

/** Times that were read within this span are as good as new. */
const JUST_READ_MS = 30_000

/** A loader that shares its days with the screen: what was just read, or is on its way, is not asked for again. */
export function createSharedSlotsLoader(cache: QueryClient, question: SlotsQuestion): (day: Date) => Promise<DaySlots> {
  const load = createSlotsLoader(question)
  return async (day) => {
    const options = daySlotsQuery({ ...question, day })
    // A day that was never read has no state; the defaults then lead past both checks below to a
    // read of its own.
    const { data, dataUpdatedAt = 0, isInvalidated, fetchStatus } = cache.getQueryState(options.queryKey) ?? {}
    if (data && !isInvalidated && Date.now() - dataUpdatedAt < JUST_READ_MS) return data
    // With a staleTime of zero fetchQuery can't settle for the older data in the cache; it joins
    // the read that is under way.
    if (fetchStatus === 'fetching') return cache.fetchQuery({ ...options, staleTime: 0 })
    const daySlots = await load(day)
    cache.setQueryData(options.queryKey, daySlots)
    return daySlots
  }
}

/**
 * The start times of one day that are still ahead. Another day, cart or member never begins with the times of the one
 * before.
 */
export function useAvailableSlots({ enabled = true, ...params }: AvailableSlotsParams & { enabled?: boolean }) {
  const { businessId, serviceIds } = params
  const prerequisitesMet = serviceIds.length > 0
  const canRun = useBusinessQueryEnabled({ businessId, enabled: enabled && prerequisitesMet })
  const query = useQuery({
    ...daySlotsQuery(params),
    enabled: canRun,
    staleTime: JUST_READ_MS,
    refetchOnWindowFocus: true,
  })
  // The filter below reads the clock while rendering, so a time that has passed leaves the list
  // only when this hook runs again.
  useCurrentMinute()
  const { slots, schedulingContext } = query.data ?? EMPTY_DAY_SLOTS
  return {
    slots: slots.filter(({ startTime }) => isAhead(startTime)),
    schedulingContext,
    isLoading: canRun && query.isLoading,
    isError: isUnreadable(query),
    refetch: query.refetch,
    prerequisitesMet,
  }
}

import {
  onlineManager,
  type Query,
  type QueryFunctionContext,
  queryOptions,
  experimental_streamedQuery as streamedQuery,
  useQuery,
} from '@tanstack/react-query'
import { isApiReachable } from '@/session/api-reachability'
import { QUIET } from '@/session/error-toasts'
import { DEFAULT_STALE_TIME_MS, queryClient, retryUntilRead } from '@/session/query-client'
import { isUnreadable } from '@/session/query-helpers'
import { appointmentsQueryKeys, readAppointmentListKey, unresolvedAppointmentsKey } from '@/session/query-keys'
import { type AppointmentPage, fetchAppointmentsPage } from '@/session/salon/appointments-list.query'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { isRecord } from '@/shared/record'
import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'
import { DAY_MS, MINUTE_MS } from '@/shared/time/time-units'
import { getDayWindow, parseStrictIsoWindow, type TimeWindow } from '@/shared/time/time-windows'
import {
  addDays,
  getWeekQueryWindow,
  historyWindowStartIso,
  isCurrentWeek,
  isToday,
  startOfTodayIso,
  upcomingWindowEndIso,
} from '../visit/salon-days'
import {
  filterDayAppointments,
  filterUnresolvedAppointments,
  filterUpcomingAppointments,
  filterWeekAppointments,
  getAppointmentDay,
  isOpenAppointment,
} from '../visit/select-visits'
import { fetchAppointment } from './appointment-detail.query'

interface ReadOptions {
  enabled?: boolean
}

/** The most that the service puts on one page. */
const PAGE_SIZE = 100
const NONE: Appointment[] = []

// Read quietly: the list says in its own place that it could not be read.
const readPage = (businessId: string, window: TimeWindow, page: number, signal?: AbortSignal) =>
  fetchAppointmentsPage({ businessId, ...window, page, limit: PAGE_SIZE }, signal, QUIET)

/** The pages from one to another, side by side. */
const readPages = (businessId: string, window: TimeWindow, from: number, to: number, signal?: AbortSignal) =>
  Promise.all(Array.from({ length: to - from + 1 }, (_, index) => readPage(businessId, window, from + index, signal)))

/** Takes each visit once: a booking between two reads pushes the last visit of page 1 onto page 2 as well. */
function joinItems(known: Appointment[], more: Appointment[]): Appointment[] {
  const knownIds = new Set(known.map(({ id }) => id))
  return [...known, ...more.filter(({ id }) => !knownIds.has(id))]
}

/** The latest list that holds these days and more, for as long as they can't be read by themselves. */
function findLongerList(businessId: string, days: TimeWindow) {
  if (onlineManager.isOnline() && isApiReachable()) return undefined
  const holdsDays = ({ queryKey, state }: Query) => {
    const { from, to } = readAppointmentListKey(queryKey)
    return state.data !== undefined && String(from) <= days.from && String(to) >= days.to
  }
  const queryKey = appointmentsQueryKeys.whole(businessId, days).slice(0, 3)
  const lists = queryClient.getQueryCache().findAll({ queryKey, predicate: holdsDays })
  const [latest] = lists.sort((a, b) => b.state.dataUpdatedAt - a.state.dataUpdatedAt)
  return latest && queryClient.getQueryState<AppointmentPage>(latest.queryKey)
}

/** Every visit of the window: 30 a day fill a page in three days. */
export const wholeListQuery = (businessId: string, window: TimeWindow) => {
  const queryKey = appointmentsQueryKeys.whole(businessId, window)
  return queryOptions({
    queryKey,
    queryFn: async ({ signal }): Promise<AppointmentPage> => {
      const first = await readPage(businessId, window, 1, signal)
      const others = await readPages(businessId, window, 2, first.meta?.totalPages ?? 1, signal)
      return { items: others.map(({ items }) => items).reduce(joinItems, first.items), meta: null }
    },
    staleTime: MINUTE_MS,
    retry: retryUntilRead(queryKey),
    // Without a line, who comes back from another page finds the day still there.
    gcTime: DAY_MS,
    // An app that was left open overnight has not read today by itself.
    initialData: () => findLongerList(businessId, window)?.data,
    initialDataUpdatedAt: () => findLongerList(businessId, window)?.dataUpdatedAt,
  })
}

interface WholeListOptions extends ReadOptions {
  /** The list will be asked for, but something else goes first. */
  isPostponed?: boolean
}

function useWholeList(businessId: string, window: TimeWindow, { enabled, isPostponed = false }: WholeListOptions) {
  const canRun = useBusinessQueryEnabled({ businessId, enabled })
  const query = useQuery({
    ...wholeListQuery(businessId, window),
    enabled: canRun && !isPostponed,
    refetchOnWindowFocus: true,
    // Colleagues and customers book while the page stands open.
    refetchInterval: MINUTE_MS,
  })
  return {
    appointments: query.data?.items ?? NONE,
    isLoading: canRun && query.isPending && !query.isPaused,
    isError: isUnreadable(query),
    error: query.error,
    isFetching: query.isFetching,
    refetch: () => void query.refetch(),
  }
}

type ListRead = ReturnType<typeof useWholeList>

function joinReads(...reads: ListRead[]): ListRead {
  return {
    // A visit that was moved stands on the list of its old day as well as on that of its new one.
    appointments: reads.map(({ appointments }) => appointments).reduce(joinItems, NONE),
    isLoading: reads.some(({ isLoading }) => isLoading),
    isError: reads.some(({ isError }) => isError),
    error: reads.find(({ error }) => error)?.error ?? null,
    isFetching: reads.some(({ isFetching }) => isFetching),
    refetch: () => {
      for (const read of reads) read.refetch()
    },
  }
}

export function useTodayAppointments(businessId: string, options: ReadOptions = {}): ListRead {
  const read = useWholeList(businessId, getDayWindow(new Date()), options)
  return { ...read, appointments: filterDayAppointments(read.appointments) }
}

/** The six days after today. They are asked for once today is there, because on a phone everybody waits for today. */
function useNextDays(businessId: string, options: ReadOptions): ListRead {
  const today = new Date()
  const isPostponed = useTodayAppointments(businessId, options).isLoading
  return useWholeList(businessId, getDayWindow(addDays(today, 1), addDays(today, 6)), { ...options, isPostponed })
}

/** The visits of the week's days that the book shows. */
export function useWeekAppointments(businessId: string, weekStart: Date, { enabled = true }: ReadOptions = {}) {
  const isCurrent = isCurrentWeek(weekStart)
  const today = useTodayAppointments(businessId, { enabled: enabled && isCurrent })
  const nextDays = useNextDays(businessId, { enabled: enabled && isCurrent })
  const otherWeek = useWholeList(businessId, getWeekQueryWindow(weekStart), { enabled: enabled && !isCurrent })
  const week = isCurrent ? joinReads(today, nextDays) : otherWeek
  const getDayRead = (day: Date) => (isCurrent ? (isToday(day) ? today : nextDays) : otherWeek)
  return {
    ...week,
    appointments: filterWeekAppointments(week.appointments, weekStart),
    /** A day that is still loading, or that could not be read, is no empty day. */
    isDayLoading: (day: Date) => getDayRead(day).isLoading,
    isDayMissing: (day: Date) => getDayRead(day).isError,
  }
}

const countUpcoming = ({ appointments }: ListRead): number => filterUpcomingAppointments(appointments).length

/** The next visits still ahead, up to `count`: today's, else those of seven days, and only then those of three months. */
export function useUpcomingAppointments(
  businessId: string,
  count: number,
  { enabled = true }: ReadOptions = {},
): ListRead {
  const today = useTodayAppointments(businessId, { enabled })
  const nextDays = useNextDays(businessId, { enabled })
  const soon = countUpcoming(today) < count ? joinReads(today, nextDays) : today
  const holdsTooFew = !soon.isLoading && !soon.isError && countUpcoming(soon) < count
  const laterWindow = { from: getDayWindow(addDays(new Date(), 7)).from, to: upcomingWindowEndIso() }
  const later = useWholeList(businessId, laterWindow, { enabled: enabled && holdsTooFew })
  const all = holdsTooFew ? joinReads(soon, later) : soon
  return { ...all, appointments: filterUpcomingAppointments(all.appointments).slice(0, count) }
}

interface GatheredList extends AppointmentPage {
  isComplete: boolean
}

function readOldestOpenDays(): Record<string, unknown> {
  const days = jsonLocalStorage.get(STORAGE_KEYS.oldestOpenDays)
  return isRecord(days) ? days : {}
}

/** Past days gain no visits: until midnight nothing that is open lies before the oldest open visit found today. */
function skipDecidedDays(businessId: string, window: TimeWindow): TimeWindow {
  const noted = readOldestOpenDays()[businessId]
  const isOfToday = isRecord(noted) && noted.to === window.to
  return (isOfToday && parseStrictIsoWindow(noted.from, noted.to)) || window
}

function noteOldestOpenDay(businessId: string, { to }: TimeWindow, visits: Appointment[]): void {
  const oldest = filterUnresolvedAppointments(visits).at(-1)
  // With none open, yesterday is all that is left to read.
  const from = oldest ? getAppointmentDay(oldest) : addDays(new Date(to), -1)
  jsonLocalStorage.set(STORAGE_KEYS.oldestOpenDays, { ...readOldestOpenDays(), [businessId]: { from, to } })
}

/** Up to so many open visits are asked about one by one; for more, reading their pages again takes fewer requests. */
const MOST_CHECKED = 25
const PAGES_AT_ONCE = 6

async function* readInSteps(businessId: string, window: TimeWindow) {
  const first = await readPage(businessId, window, 1)
  const last = first.meta?.totalPages ?? 1
  yield { items: first.items, isLast: last <= 1 }
  for (let page = 2; page <= last; page += PAGES_AT_ONCE) {
    const pages = await readPages(businessId, window, page, Math.min(page + PAGES_AT_ONCE - 1, last))
    yield { items: pages.flatMap(({ items }) => items), isLast: page + PAGES_AT_ONCE > last }
  }
}

/**
 * Three months of a busy salon are 27 pages and more: they are read in steps, and only what is open is kept.
 * The gathering goes on when its page is left. A visit written meanwhile stays so, whatever a later page says.
 */
const gatherOpenVisits = (businessId: string, window: TimeWindow) =>
  streamedQuery({
    refetchMode: 'replace',
    streamFn: () => readInSteps(businessId, window),
    initialValue: { items: NONE, meta: null, isComplete: false },
    reducer: (found: GatheredList, step: { items: Appointment[]; isLast: boolean }): GatheredList => ({
      ...found,
      items: joinItems(found.items, step.items.filter(isOpenAppointment)),
      isComplete: step.isLast,
    }),
  })

/** Those of the visits that are still there and still open. */
async function checkOpenVisits(businessId: string, visits: Appointment[]): Promise<Appointment[]> {
  const check = async (visit: Appointment) => {
    try {
      return [(await fetchAppointment(businessId, visit.id, QUIET)) ?? visit]
    } catch (error) {
      if (getHttpStatus(error) === 404) return []
      throw error
    }
  }
  return (await Promise.all(visits.map(check))).flat().filter(isOpenAppointment)
}

/** Once all are gathered, only the open ones are checked: a colleague may record an outcome. */
export const unresolvedQuery = (businessId: string, window: TimeWindow) =>
  queryOptions({
    queryKey: unresolvedAppointmentsKey(businessId, window),
    queryFn: async (context: QueryFunctionContext): Promise<GatheredList> => {
      const state = context.client.getQueryState<GatheredList>(context.queryKey)
      const known = state?.isInvalidated ? undefined : state?.data
      const listed = known?.items.filter(isOpenAppointment) ?? NONE
      const list =
        known?.isComplete && listed.length <= MOST_CHECKED
          ? { ...known, items: await checkOpenVisits(businessId, listed) }
          : await gatherOpenVisits(businessId, skipDecidedDays(businessId, window))(context)
      if (list.isComplete) noteOldestOpenDay(businessId, window, list.items)
      return list
    },
    gcTime: DAY_MS,
  })

/** Past visits without an outcome, latest first. They are gathered once today and the next days stand; nothing waits for them. */
export function useUnresolvedAppointments(businessId: string, { enabled = true }: ReadOptions = {}) {
  const firstContent = joinReads(useTodayAppointments(businessId, { enabled }), useNextDays(businessId, { enabled }))
  const { data, error, isFetching, isPaused, refetch } = useQuery({
    ...unresolvedQuery(businessId, { from: historyWindowStartIso(3), to: startOfTodayIso() }),
    enabled: useBusinessQueryEnabled({ businessId, enabled: enabled && !firstContent.isLoading }),
    refetchOnWindowFocus: true,
    refetchInterval: DEFAULT_STALE_TIME_MS,
  })
  return {
    appointments: filterUnresolvedAppointments(data?.items ?? NONE),
    /** False while pages are still being read: there may be more visits. */
    isComplete: data?.isComplete ?? false,
    isMissing: !data?.isComplete && !isFetching && (error !== null || isPaused),
    error,
    refetch: () => void refetch(),
  }
}

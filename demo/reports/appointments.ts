/*
 * Counts a business's appointments for the reports: totals and rates, a division by status, and a
 * grid of weekdays and hours. Bookings are first gathered into visits wherever starts are counted,
 * while outcomes are counted on the bookings themselves. Weekdays and hours are those of Tehran.
 * The status and peak hour charts keep only the chosen services; the statistics do not apply that
 * filter.
 */
import type { AppointmentsStatistics, DonutPoint, SeriesChartData } from '@/shared/lib/api/openapi/records/reports'
import { DAY_MS, tehranMinutes, tehranWeekday } from '../clock'
import {
  type Booking,
  compare,
  countOutcomes,
  isChosen,
  listBookings,
  listVisits,
  percentOf,
  periodBefore,
  type ReportQuestion,
  toOneDecimal,
  toPoints,
} from './bookings'

/**
 * The position is the number tehranWeekday gives, so the order must not change.
 */
const WEEKDAYS = ['Saturday', 'Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday']

/**
 * One start for each visit, not for each booking. Minutes since midnight are cut to the hour: 870
 * is 14.
 */
const listStarts = (bookings: readonly Booking[]) =>
  listVisits(bookings)
    .map(({ startAt }) => Date.parse(startAt))
    .map((start) => ({ weekday: tehranWeekday(start), hour: Math.floor(tehranMinutes(start) / 60) }))

/** The earliest, where several are as frequent. */
function findMostFrequent(values: readonly number[]): number | undefined {
  // For 14, 9, 14, 9 both counts are 2, so the smaller value, 9, wins. An empty list gives
  // undefined.
  const count = (value: number) => values.filter((one) => one === value).length
  return [...new Set(values)].sort((a, b) => count(b) - count(a) || a - b)[0]
}

const listChosen = (question: ReportQuestion) =>
  listBookings(question).filter(({ serviceId }) => isChosen(question.serviceIds, serviceId))

export function countAppointments(question: ReportQuestion): AppointmentsStatistics {
  const { period } = question
  const bookings = listBookings(question)
  const starts = listStarts(bookings)
  const { completed, cancelled, noShow, ended } = countOutcomes(bookings)
  // With nothing ended the rates are null, since there is nothing to divide by. A period shorter
  // than a day counts as one, so six visits in half a day average 6. Without visits the -1 finds
  // no weekday and gives null, while hour 0 is kept as a real answer.
  return {
    totalAppointments: starts.length,
    completedAppointments: compare(completed, countOutcomes(listBookings(question, periodBefore(period))).completed),
    noShowRate: ended ? { current: percentOf(noShow, ended) } : null,
    cancellationRate: ended ? { current: percentOf(cancelled, ended) } : null,
    averagePerDay: toOneDecimal(starts.length / Math.max(1, (period.to - period.from) / DAY_MS)),
    busiestDayOfWeek: WEEKDAYS[findMostFrequent(starts.map(({ weekday }) => weekday)) ?? -1] ?? null,
    busiestHour: findMostFrequent(starts.map(({ hour }) => hour)) ?? null,
  }
}

export function countStatuses(question: ReportQuestion): DonutPoint[] {
  const { completed, cancelled, noShow } = countOutcomes(listChosen(question))
  return toPoints('appointment.status', Object.entries({ done: completed, cancelled, no_show: noShow }))
}

/** From the first hour in which a visit began to the last. */
export function countPeakHours(question: ReportQuestion): SeriesChartData {
  const starts = listStarts(listChosen(question))
  // Keeps an hour if some visit began in it or before and some in it or after. Visits at 9 and 13
  // give 9 to 13, with zeros for the empty hours between; no visits give no hours.
  const hours = Array.from({ length: 24 }, (_, hour) => hour).filter(
    (hour) => starts.some((start) => start.hour <= hour) && starts.some((start) => start.hour >= hour),
  )
  // Every weekday has a row, even without visits, and its data follows the order of the
  // categories.
  return {
    categories: hours.map(String),
    series: WEEKDAYS.map((name, weekday) => ({
      name: `reports.day.${name.toLowerCase()}`,
      data: hours.map((hour) => starts.filter((start) => start.weekday === weekday && start.hour === hour).length),
    })),
  }
}

/*
 * Checks how the figures of two reports are merged, and how averages, hours and days are written.
 */
import { expect, test } from 'vitest'
import { i18n } from '@/texts'
import {
  formatAveragePerDay,
  formatBusiestHour,
  formatReportDayLabel,
  mergeAppointmentStatistics,
} from './appointment-statistics'

const t = i18n.getFixedT('fa', 'reports')

test('the peak hours fill in only what the report lacks, and 0 is not lacking', () => {
  const peakHours = { busiestHour: 9, averagePerDay: 3, totalAppointments: 7 }
  // The null average gives way to 3, and the total is taken over because the report has no such
  // key; the report's own 0 stands against 9.
  expect(mergeAppointmentStatistics({ busiestHour: 0, averagePerDay: null }, peakHours)).toEqual({
    ...peakHours,
    busiestHour: 0,
  })
  expect(mergeAppointmentStatistics(null, undefined)).toBeUndefined()
})

test('averages, hours and days as people read them', () => {
  // 9.96 is below 10, so it is rounded to one decimal, which happens to give 10.
  expect([12.5, 9.96, 3.44].map(formatAveragePerDay)).toEqual(['۱۳', '۱۰', '۳٫۴'])
  expect([0, 9].map(formatBusiestHour)).toEqual(['۰:۰۰', '۹:۰۰'])
  const days = [' Friday ', 'reports.day.friday', ' holiday']
  expect(days.map((day) => formatReportDayLabel(day, t))).toEqual(['جمعه', 'جمعه', 'holiday'])
})

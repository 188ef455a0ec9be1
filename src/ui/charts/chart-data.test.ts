/*
 * Checks how data from the service become labels, series, donut slices and heatmap cells. The
 * functions are called directly and no chart is drawn. Expected words come from the app's real
 * Persian texts, so a changed translation can fail a test here, while most colours are compared
 * through the theme and may change freely.
 */
import { afterEach, describe, expect, it } from 'vitest'
import { i18n } from '@/texts'
import {
  buildHeatmapData,
  getHeatmapHeight,
  getHeatmapLabelColor,
  groupDonutSlices,
  hasDonutData,
  hasSeriesData,
  normalizeSeriesChartData,
  type SeriesChartData,
  toDonutPoints,
  toDonutSlices,
} from './chart-data'
import { formatHeatmapCategory, formatSeriesCategory, resolveChartLabel } from './chart-labels'
import { chartTheme } from './chart-theme'

const t = i18n.getFixedT('fa', 'reports')
const { TZ } = process.env
afterEach(() => {
  process.env.TZ = TZ
})

/**
 * The label records the place in the input: `items(5, 1)` gives "item 1" with 5 and "item 2" with
 * 1, so sorting can be seen in the result.
 */
const items = (...values: number[]) => values.map((value, index) => ({ label: `item ${index + 1}`, value }))

describe('labels', () => {
  it.each([
    ['service.srv-2024-haircut', 'srv-2024…'],
    ['service.a', 'رنگ ریشه'],
    ['personnel.x1', 'x1'],
    ['reports.income.revenue', 'درآمد'],
    ['customer.segment.vip', 'مشتری VIP'],
    ['appointment.status.done', 'انجام شده'],
    ['appointment.status.pending', 'appointment.status.pending'],
    ['الهام نوری', 'الهام نوری'],
    ['toString', 'toString'],
  ])('%s reads %s', (key, label) => {
    // The lookup knows only the service `a`; another id is shown by itself, shortened if long.
    // `toString` makes sure that a name which every object inherits is not taken for a known
    // label.
    expect(resolveChartLabel(key, t, { services: new Map([['a', 'رنگ ریشه']]) })).toBe(label)
  })

  it('name hours only when written as hours', () => {
    // A leading zero or a number above 23 is not an hour, so `07` and `24` keep their Latin
    // digits.
    expect(['7', '07', '23', '24', 'done'].map((text) => formatSeriesCategory(text))).toEqual([
      '۷',
      '07',
      '۲۳',
      '24',
      'done',
    ])
    expect(formatHeatmapCategory('07', t)).toBe('07')
  })

  it.each(['America/Los_Angeles', 'Asia/Tehran'])('name the day that the service meant in %s', (zone) => {
    process.env.TZ = zone
    // 20 March 2024 is the first day of the Persian year. Midnight UTC is still 19 March in Los
    // Angeles, so converting these texts to local time would show the day before.
    for (const text of ['2024-03-20', '2024-03-20T00:00:00', '2024-03-20T00:00:00.000Z']) {
      expect(formatSeriesCategory(text)).toBe('۰۱/۰۱')
    }
    // Here the time counts: 09:05 local is turned into UTC and has to come back as 09:05 in both
    // zones.
    expect(formatSeriesCategory(new Date(2024, 2, 20, 9, 5).toISOString(), true)).toBe('۰۱/۰۱ ۰۹:۰۵')
  })
})

describe('series', () => {
  it('turn what is no number into 0, and nothing into no chart', () => {
    const chart = { categories: ['7', '8'], series: [{ name: 'a', data: [Number.NaN, 5] }] }
    expect(normalizeSeriesChartData(chart, t)).toEqual({
      categories: ['۷', '۸'],
      series: [{ name: 'a', data: [0, 5] }],
    })
    expect(normalizeSeriesChartData({ categories: [], series: chart.series }, t)).toBeNull()
    // Zero, negative numbers and `NaN` do not count as data.
    expect([
      hasSeriesData(chart),
      hasSeriesData({ ...chart, series: [{ name: 'a', data: [0, -2, Number.NaN] }] }),
    ]).toEqual([true, false])
  })
})

describe('donut', () => {
  it('gathers the smallest into one slice beyond six', () => {
    // Seven values for six slices: the five largest stay, and 2 + 1 = 3 share the last one.
    expect(groupDonutSlices(items(5, 1, 7, 3, 2, 6, 4)).map(({ label, value }) => [label, value])).toEqual([
      ['item 3', 7],
      ['item 6', 6],
      ['item 1', 5],
      ['item 7', 4],
      ['item 4', 3],
      ['سایر', 3],
    ])
    // Eight values, but 0 and -3 drop out. The remaining six fit, so they keep the order of the
    // input.
    expect(groupDonutSlices(items(5, 1, 0, 7, -3, 3, 2, 6)).map(({ value }) => value)).toEqual([5, 1, 7, 3, 2, 6])
  })

  it('draws the other series where one has no data', () => {
    // Parsed from JSON because the type does not allow a series without `data`, which the service
    // may still send.
    const chart: SeriesChartData = JSON.parse('{"categories":["1"],"series":[{"name":"a"},{"name":"b","data":[4]}]}')
    expect(normalizeSeriesChartData(chart, t)?.series.map(({ data }) => data)).toEqual([[], [4]])
  })

  it('rounds each share by itself', () => {
    // The sum is 99; the missing percent is not handed to any slice.
    expect(toDonutSlices(items(1, 1, 1)).map(({ percentage }) => percentage)).toEqual([33, 33, 33])
  })

  it('keeps the wanted services', () => {
    const points = [
      { name: 'service.a', y: 1 },
      { name: 'service.b', y: 3 },
      { name: 'service.c', y: 2 },
      { name: 'reports.income.revenue', y: 9 },
    ]
    // The result follows the order of the points, not their values, and a name without a service
    // or staff prefix is dropped once a filter is set.
    expect(toDonutPoints(points, t, { filterIds: ['a', 'b'] }).map(({ label }) => label)).toEqual(['a', 'b'])
    // An item with both fields is judged by `y`, so the 4 in `value` does not help.
    expect(hasDonutData([{ name: 'a', y: 0, label: '', value: 4 }])).toBe(false)
  })
})

describe('heatmap', () => {
  it('keeps empty cells and drops what lies beyond the columns', () => {
    const chart = { categories: ['9', '10'], series: [{ name: 'reports.day.friday', data: [0, 4, 8] }] }
    // The 8 has no column; it is left out of the cells and of the maximum, which stays 4.
    expect(buildHeatmapData(chart, t)).toEqual({
      points: [
        { x: 0, y: 0, value: 0 },
        { x: 1, y: 0, value: 4 },
      ],
      xCategories: ['۹', '۱۰'],
      yCategories: ['جمعه'],
      maxValue: 4,
    })
    expect(buildHeatmapData({ ...chart, series: [{ name: 'a', data: [0, -1] }] }, t)).toBeNull()
  })

  it('grows with its rows', () => {
    // By hand: 320 / 24 is raised to 36, and 7 * 36 + 64 = 316; 320 / 5 is cut to 52, and 7 * 52 +
    // 64 = 428. No columns give 42 + 64 = 106, below the minimum of 140, and no rows give the
    // minimum itself.
    expect([getHeatmapHeight(24, 7), getHeatmapHeight(5, 7), getHeatmapHeight(0, 1), getHeatmapHeight(5, 0)]).toEqual([
      316, 428, 140, 140,
    ])
    // 4 of 10 lies exactly on the limit of 0.4 and already has white letters.
    expect([0, 3, 4].map((value) => getHeatmapLabelColor(value, 10))).toEqual([
      chartTheme.mutedForeground,
      chartTheme.foreground,
      '#ffffff',
    ])
  })
})

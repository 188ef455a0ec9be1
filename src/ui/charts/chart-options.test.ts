/*
 * Checks the functions that turn chart settings into drawing options, tooltip markup and keyboard
 * steps, without drawing anything. Most cases go through `buildSeriesChartOptions`, whose result
 * is matched in part or handed on to `listChartPoints` and `walkChartPoints`. Each case builds its
 * own input, so none depends on the order in which they run.
 */
import { expect, it } from 'vitest'
import {
  buildSeriesChartOptions,
  formatAbbreviatedValue,
  formatTomanAxisValue,
  getBaseChartOptions,
  getSeriesChartSpacing,
  mergeChartOptions,
} from './chart-options'
import { listChartPoints, walkChartPoints } from './chart-points'
import { renderSeriesTooltip } from './chart-tooltips'

it('shortens the amounts of an axis', () => {
  // The unit is picked before rounding: 999,999 is still below a million, so it becomes 1000
  // thousands, while 1500 rounds up to 2 thousands.
  expect([0, 999, 1000, 1500, 999_999, 1_500_000].map(formatAbbreviatedValue)).toEqual([
    '۰',
    '۹۹۹',
    '۱هزار',
    '۲هزار',
    '۱۰۰۰هزار',
    '۲میلیون',
  ])
  expect(formatTomanAxisValue(15_000_000)).toBe('۱٬۵۰۰٬۰۰۰')
})

it('builds a chart to the size and kind asked for', () => {
  // A text without leading digits parses to NaN and falls back to 200.
  expect([300, '300', 'high'].map((height) => buildSeriesChartOptions({ height }).height)).toEqual([300, 300, 200])
  expect([getSeriesChartSpacing(false, true), getSeriesChartSpacing(true, false)].map(Object.values)).toEqual([
    [10, 16, 14, 8],
    [10, 16, 22, 0],
  ])
  expect(buildSeriesChartOptions({ formatAsCurrency: true })).toMatchObject({ yAxis: { name: 'تومان' } })
  const gapOf = (count: number) =>
    buildSeriesChartOptions({ type: 'column', categories: Array(count).fill('a'), series: [{ data: [1] }] }).series
  // Up to four columns stand further apart. No categories at all counts as the ordinary case, not
  // as few.
  expect([gapOf(4), gapOf(5), gapOf(0)]).toMatchObject([
    [{ barCategoryGap: '56%' }],
    [{ barCategoryGap: '40%' }],
    [{ barCategoryGap: '40%' }],
  ])
})

it('turns the names under columns only where they would run into each other, or out of the drawing', () => {
  const isTurned = (categories: string[]) => {
    // Five names at 334 pixels leave 66.8 for each column, and a letter counts as 6.
    const fitted = buildSeriesChartOptions({ type: 'column', categories }).fitToWidth?.(334)
    return JSON.stringify(fitted).includes('"rotate":45')
  }
  // The first row fits: its widest pair needs (36 + 54) / 2 + 8 = 53. In the second two long
  // neighbours need (66 + 96) / 2 + 8 = 89. In the third no pair collides, but the first name is
  // 96 wide and the edge allows 86.8.
  const short = ['مش', 'پدیکور']
  expect(
    [
      ['آرایش مجلسی', ...short, 'کاشت ناخن', 'آمبره'],
      [...short, 'آرایش مجلسی', 'کوتاهی و براشینگ', 'آمبره'],
      ['کوتاهی و براشینگ', ...short, 'مش', 'آمبره'],
    ].map(isTurned),
  ).toEqual([false, true, true])
})

it('lets later settings win without touching earlier ones', () => {
  const base = getBaseChartOptions()
  const formatter = () => 'mine'
  const merged = mergeChartOptions(base, { tooltip: { formatter }, color: ['red'], height: undefined }, { height: 9 })
  expect(merged).toMatchObject({ height: 9, color: ['red'], tooltip: { formatter, padding: 12 } })
  // JSON drops the callbacks, which are new functions on every call and would never compare as
  // equal.
  expect(base).toMatchObject(JSON.parse(JSON.stringify(getBaseChartOptions())))
})

it('writes names into tooltips as text', () => {
  const markup = renderSeriesTooltip('<i>', [{ name: '<img src=x onerror=alert(1)>', color: '"><b>', value: '&' }])
  // Only the tags of the template itself may open; an escaped name has no `<` left to match.
  expect(markup.match(/<[a-z]+/g)).toEqual(['<div', '<div', '<div', '<span', '<bdi', '<span'])
})

it('walks through categories and series, and stays at the edges', () => {
  const points = listChartPoints(
    buildSeriesChartOptions({
      categories: ['a', 'b'],
      series: [
        { name: 'one', data: [1, 2] },
        { name: 'two', data: [3, 4] },
      ],
    }),
  )
  const walk = (...keys: string[]) => {
    let point = points[0]
    for (const key of keys) point = walkChartPoints(points, point, key)
    return point && [point.seriesName, point.label, point.value]
  }
  // Without a start, an arrow key leads to the first point, whatever its direction.
  expect(walkChartPoints(points, undefined, 'ArrowLeft')).toBe(points[0])
  expect(walk('ArrowRight', 'ArrowDown')).toEqual(['two', 'b', 4])
  // The second step right and the step up both meet an edge, so the point stays.
  expect(walk('ArrowRight', 'ArrowRight', 'ArrowUp')).toEqual(['one', 'b', 2])
  expect(walk('End', 'ArrowLeft')).toEqual(['two', 'a', 3])
  expect(walk('x')).toBeUndefined()
})

/*
 * Checks the reports through the demo app's HTTP interface, signed in as the owner. The setup sets
 * the salon to a fixed moment and stores a token, which the later requests send along. The tests
 * mostly compare one report with another, so they catch figures that drift apart.
 */
import { beforeAll, expect, test } from 'vitest'
import { owner } from '../accounts'
import { createDemoApp } from '../app'

const app = createDemoApp()
/**
 * Thirty days that end at the very moment to which the setup sets the salon.
 */
const MONTH = 'from=2026-04-10T06:30:00Z&to=2026-05-10T06:30:00Z'
/**
 * Empty until the setup has signed in, so the reset and the login are sent without a usable token.
 */
let token = ''

const send = async (path: string, body?: object) =>
  app.request(path, {
    method: body ? 'POST' : 'GET',
    headers: { authorization: `Bearer ${token}` },
    body: body && JSON.stringify(body),
  })

const ask = (name: string, query: string) => send(`/v1/business/toranj/reports/${name}?${query}`)
const read = async (name: string, query = '') => (await (await ask(name, `${MONTH}&${query}`)).json()).data

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)
/**
 * A missing field turns the sum into NaN, so a renamed field fails the test and doesn't pass as 0.
 */
const sumOf = (rows: Record<string, number>[], field: string) => sum(rows.map((row) => row[field] ?? Number.NaN))

beforeAll(async () => {
  await send('/__demo/reset', { now: '2026-05-10T06:30:00Z' })
  const login = await send('/v1/auth/password/login', { identifier: owner.phone, password: owner.password })
  token = (await login.json()).data.accessToken
})

test.each(['', 'serviceKind=standard', 'serviceKind=maintenance', 'serviceKind=maintenance&groupBy=parent'])(
  'income, services and members add up to one total: %s',
  async (query) => {
    const { statistics, charts } = await read('income', query)
    // The same revenue reached by four ways: over time, by service in the chart, by service in the
    // rows and by member.
    const totals = [
      sum(charts.revenueOverTime.series[0].data),
      sumOf(charts.revenueByService, 'y'),
      sumOf((await read('income/services', query)).statistics.serviceRows, 'revenue'),
      sumOf((await read('personnel', query)).statistics.personnel, 'revenue'),
    ]
    // Without this, a salon with no revenue would pass with every total at 0.
    expect(statistics.totalRevenue.current).toBeGreaterThan(0)
    // Equal totals collapse into one element, so a single one that differs makes the sets unequal.
    expect(new Set(totals)).toEqual(new Set([statistics.totalRevenue.current]))
  },
)

test('chosen members and services narrow the charts and leave the figures', async () => {
  const team = await read('personnel')
  const one = await read('personnel', `personnelIds=${team.statistics.topPerformerId}`)
  expect(one.statistics).toEqual(team.statistics)
  // The chosen member is the top performer, who comes first in the full chart as well.
  expect(one.charts.revenueByPersonnel).toEqual(team.charts.revenueByPersonnel.slice(0, 1))

  const all = await read('appointments/peak-hours')
  const haircuts = await read('appointments/peak-hours', 'serviceIds=toranj-haircut')
  const countCells = ({ charts }: typeof all) => sum(charts.peakHours.series.flatMap(({ data }: typeof all) => data))
  expect(haircuts.statistics).toEqual(all.statistics)
  // Unnarrowed, the cells of the chart hold each appointment once.
  expect(countCells(all)).toBe(all.statistics.totalAppointments)
  expect(countCells(haircuts)).toBeLessThan(countCells(all))
})

test('a first look at the team shows nobody in red', async () => {
  const { leaderboard } = (await read('personnel')).statistics
  // Needs seed data in which the second and third members earn at least half, but less than nine
  // tenths, of what the first does.
  expect(leaderboard.map(({ tier }: { tier: string }) => tier)).toEqual(['top', 'average', 'average'])
})

test('every customer is in one segment', async () => {
  const { charts } = await read('customers/segments')
  // A customer in two segments or in none would make the sum miss the total.
  expect(sumOf(charts.segments, 'y')).toBe((await read('customers')).statistics.totalCustomers)
})

test('a window of more than five years is refused', async () => {
  // From 10 May 2021 the window is exactly five years and is accepted; nine days more are refused.
  const since = async (day: string) => (await ask('income', `from=${day}T00:00:00Z&to=2026-05-10T00:00:00Z`)).status
  expect([await since('2021-05-10'), await since('2021-05-01')]).toEqual([200, 422])
})

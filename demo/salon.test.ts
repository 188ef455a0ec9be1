/*
 * Checks that salons opened from one seed stay apart, and that the usual seed leaves the expected
 * work waiting.
 */
import { expect, test } from 'vitest'
import { Clock } from './clock'
import { defineTable, Records, Salon } from './salon'
import { Salons } from './salons'

test('an area’s table begins as it was seeded, and what one salon writes stays there', () => {
  const notes = defineTable<{ id: string }>()
  const seed = new Records()
  notes(seed).put({ id: 'seeded' })
  // Each salon copies the tables of the seed when it is made. The second is opened after the first
  // has written, so a write that reached the seed would show up in it.
  const open = (name: string) => new Salon(name, new Clock(0), seed, [])
  const first = open('first')
  notes(first).put({ id: 'written' })
  expect(notes(first).all()).toEqual([{ id: 'seeded' }, { id: 'written' }])
  expect(notes(open('second')).all()).toEqual([{ id: 'seeded' }])
})

test('a first look finds two waiting bookings and one visit without an outcome; a journey finds more', () => {
  const salons = new Salons()
  const countBacklog = (name?: string) => {
    // Without a name the showcase is started. A visit counts as open if it is still `confirmed`
    // though it ended before Tehran's midnight.
    const visits = salons.start(name, 'usual', Date.parse('2026-05-10T06:30:00Z')).visits.where('businessId', 'toranj')
    return {
      waiting: visits.filter(({ status }) => status === 'pending_approval').length,
      open: visits.filter(({ status, endAt }) => status === 'confirmed' && endAt < '2026-05-09T20:30').length,
    }
  }
  expect(countBacklog()).toEqual({ waiting: 2, open: 1 })
  expect(countBacklog('journey').waiting).toBeGreaterThan(2)
})

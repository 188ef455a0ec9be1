/*
 * Checks how a tour and its step are chosen from permissions, page signals and stored records. The
 * helper builds a situation in which the main pages have loaded and no tour has been seen, so a
 * table row names only what differs. The other tests call the smaller functions directly with the
 * steps of add-customer: empty and create on /customers at 0 and 1, identity and save on
 * /customers/create at 2 and 3.
 */
import { describe, expect, test } from 'vitest'
import { getTourDefinition, type TourId } from './tour-catalogue'
import { findShowableStep, getPassedIntroPath, pickActiveTour, resolveStepIndex } from './tour-choice'
import type { TourRecord, TourStatus } from './tour-record'
import { getTourSignals, type TourSignalValues } from './tour-signals'

const businessId = 'salon'
const isReady = true
/**
 * Signals not named here stay null, so tours that wait for them, such as follow-up-due, keep out
 * unless a row publishes more.
 */
const EVERYTHING_READY: Partial<TourSignalValues> = {
  dashboard: { businessId, isReady },
  appointmentsSchedule: { businessId, isReady },
  bookAppointment: { businessId, isReady, hasMultiplePersonnel: true },
  customersList: { businessId, totalItems: 3, isLoading: false, hasError: false, hasActiveSearch: false },
}

type Records = Partial<Record<TourId, [status: TourStatus, stepId?: string]>>

interface Situation {
  records?: Records
  signals?: Partial<TourSignalValues>
  /**
   * The one permission that the member lacks; all others are granted.
   */
  without?: string
  search?: string
  passedIntroPath?: string
  hasTyped?: boolean
}

/** The tour and step that an owner would see, unless told otherwise. */
function pick(
  pathname: string,
  { records = {}, signals, without, search = '', passedIntroPath, hasTyped = false }: Situation = {},
) {
  const active = pickActiveTour(
    {
      businessId,
      pathname,
      search,
      hasPermission: (code) => code !== without,
      signals: { ...getTourSignals(), ...EVERYTHING_READY, ...signals },
    },
    {
      getRecord: (tourId): TourRecord => {
        const [status, stepId = null] = records[tourId] ?? ['unseen']
        // The time can stay empty because the choice reads only the status and the step.
        return { status, stepId, updatedAt: '' }
      },
      passedIntroPath: passedIntroPath ?? null,
      hasTyped,
    },
  )
  // Null if no tour is active, else a string such as 'add-customer: create', which compares tour
  // and step at once.
  return active && `${active.tourId}: ${active.steps[active.index]?.id}`
}

describe('the tour of a page', () => {
  // Each row gives a title, the path, the situation and the expected tour and step. With
  // book-appointment in progress, /customers shows nothing: only begun tours are considered then,
  // and this one has no step there. Without appointment.create it is filtered out beforehand, so
  // add-customer may start.
  test.each<[string, string, Situation, string | null]>([
    ['starts at a first visit', '/dashboard', {}, 'dashboard-intro: today'],
    ['waits for the content', '/dashboard', { signals: { dashboard: { businessId, isReady: false } } }, null],
    ['ignores another salon', '/dashboard', { signals: { dashboard: { businessId: 'other', isReady } } }, null],
    [
      'goes on where it stopped',
      '/dashboard',
      { records: { 'dashboard-intro': ['in_progress', 'nav'] } },
      'dashboard-intro: nav',
    ],
    ['leaves alone who types already', '/customers/create', { hasTyped: true }, null],
    [
      'goes on while she types',
      '/customers/create',
      { records: { 'add-customer': ['in_progress', 'save'] }, hasTyped: true },
      'add-customer: save',
    ],
    ['does not return', '/dashboard', { records: { 'dashboard-intro': ['completed'] } }, null],
    [
      'ends where nothing is left to point at',
      '/appointments',
      {
        records: { 'pending-confirmations': ['in_progress', 'pending'] },
        signals: { pendingConfirmations: { businessId, isReady, hasPending: false } },
      },
      'pending-confirmations: pending',
    ],
    ['is for those who may do it', '/customers', { without: 'customer.create' }, null],
    [
      'waits while another one is unfinished',
      '/customers',
      { records: { 'book-appointment': ['in_progress', 'customer'] } },
      null,
    ],
    [
      'does not wait for one that this member can not go on with',
      '/customers',
      { records: { 'book-appointment': ['in_progress', 'customer'] }, without: 'appointment.create' },
      'add-customer: empty',
    ],
    [
      'begins anew with the list of customers',
      '/customers',
      { records: { 'add-customer': ['in_progress', 'identity'] } },
      'add-customer: empty',
    ],
    [
      'does not begin anew for who has just gone past its beginning',
      '/customers',
      { records: { 'add-customer': ['in_progress', 'create'] }, passedIntroPath: '/customers' },
      'add-customer: create',
    ],
    [
      'shows nothing more while it moves to its next page',
      '/customers',
      { records: { 'add-customer': ['in_progress', 'identity'] }, passedIntroPath: '/customers' },
      null,
    ],
    ['starts at its own first step on a later page', '/customers/create', {}, 'add-customer: identity'],
    ['starts with the customer of a new visit', '/appointments/create', {}, 'book-appointment: customer'],
    ['keeps to a plain new service', '/services/create', { search: '?maintenance=1' }, null],
    ['points at what the member has', '/settings', {}, 'settings-overview: business'],
  ])('%s', (_title, pathname, situation, shown) => {
    expect(pick(pathname, situation)).toBe(shown)
  })
})

test('the stored step, the last one before it, or the first of the page', () => {
  const { steps } = getTourDefinition('add-customer')
  const resolve = (pathname: string, stored: string | null) => resolveStepIndex(steps, pathname, stored)
  expect(resolve('/customers/create', 'save')).toBe(3)
  // The stored step is at 2 on the other page; of 0 and 1, which are on this one, the last not
  // after it is 1.
  expect(resolve('/customers', 'identity')).toBe(1)
  // An unknown id is found at -1, nothing lies at or before that, and the page's first step is
  // taken.
  expect(resolve('/customers/create', 'gone')).toBe(2)
  expect(resolve('/wallet', 'save')).toBeNull()
})

// Columns are the page being left or stayed on, the step moved to and the intro page passed. Going
// back from /customers/create to create counts, because that step's own route is /customers. Save
// touches the intro page on neither side, and empty is the beginning itself.
test.each([
  ['/customers', 'create', '/customers'],
  ['/customers', 'identity', '/customers'],
  ['/customers/create', 'create', '/customers'],
  ['/customers/create', 'save', null],
  ['/customers', 'empty', null],
])('a move on %s to the step %s has passed the beginning of %s', (pathname, stepId, passed) => {
  const { steps } = getTourDefinition('add-customer')
  const step = steps.find(({ id }) => id === stepId)
  expect(step && getPassedIntroPath({ tourId: 'add-customer', steps }, step, pathname)).toBe(passed)
})

test('what is missing on the page is passed over, forwards and backwards', () => {
  const { steps } = getTourDefinition('add-customer')
  // The strings listed are the anchors that count as visible; all others are missing from the
  // page.
  const find = (index: number, direction: 'forwards' | 'backwards', pathname: string, ...visible: string[]) =>
    findShowableStep({ steps, index }, direction, pathname, (anchor) => visible.includes(anchor))
  expect(find(0, 'forwards', '/customers', 'customers-create')).toBe(1)
  // Create is on this page but hidden, so the nearest step on another page is taken, whose
  // visibility is not asked for.
  expect(find(0, 'forwards', '/customers')).toBe(2)
  expect(find(2, 'forwards', '/customers/create')).toBeNull()
  // Only empty lies behind, and it is hidden. That create is visible does not help, as the current
  // step is not searched.
  expect(find(1, 'backwards', '/customers', 'customers-create')).toBeNull()
  expect(find(2, 'backwards', '/customers/create', 'customer-save')).toBe(1)
})

import { TOUR_IDS, type TourId, type TourStep } from './tour-catalogue'
import type { TourRecord } from './tour-record'
import type { TourSurfaceId } from './tour-signals'
import {
  getCustomersListSignal,
  getReadySignal,
  getScheduleSignal,
  getTourSteps,
  isPlainServiceCreatePage,
  mayTakeTour,
  type TourContext,
} from './tour-steps'

/** Where a tour begins anew at every visit, until the user has gone past its first step there. */
const INTRO_PAGES: Partial<Record<TourId, string>> = {
  'add-customer': '/customers',
  'book-appointment': '/appointments',
}

const SURFACES: Partial<Record<TourId, TourSurfaceId>> = {
  'settings-business-profile': 'business-profile',
  'settings-personnel': 'personnel',
  'settings-schedule': 'schedule',
  'settings-website-publish': 'website-publish',
  'settings-booking': 'website-booking',
  'settings-appearance': 'website-appearance',
  'settings-wallet': 'wallet',
  'settings-sms': 'sms',
  'settings-notifications': 'notifications',
  'settings-reports': 'reports',
}

/** Whether the content that the tour would point at has loaded; of another page it never has. */
function isContentReady(tourId: TourId, context: TourContext, hasBegun: boolean): boolean {
  const { pathname } = context
  const isSurfaceReady = (surfaceId?: TourSurfaceId) =>
    surfaceId !== undefined && getReadySignal(context, 'surface')?.surfaceId === surfaceId
  switch (tourId) {
    case 'dashboard-intro':
      return getReadySignal(context, 'dashboard') !== null
    case 'pending-confirmations': {
      const pending = getReadySignal(context, 'pendingConfirmations')
      // Once begun it has to end, also when all have been answered meanwhile.
      return pending !== null && (pending.hasPending || hasBegun)
    }
    case 'follow-up-due':
      return getReadySignal(context, 'followUpDue') !== null
    case 'book-appointment':
      return getReadySignal(context, pathname === '/appointments' ? 'appointmentsSchedule' : 'bookAppointment') !== null
    case 'add-customer': {
      if (pathname !== '/customers') return true
      const list = getCustomersListSignal(context)
      return list !== null && !list.isLoading && !list.hasError
    }
    case 'settings-services':
      return pathname === '/services'
        ? isSurfaceReady('services')
        : isPlainServiceCreatePage(context) && getReadySignal(context, 'services') !== null
    case 'settings-schedule':
      return isSurfaceReady('schedule') && getScheduleSignal(context) !== null
    // The first two have no steps before their page is ready. The settings have nothing to load.
    case 'appointment-status':
    case 'customer-profile':
    case 'settings-overview':
      return true
    default:
      return isSurfaceReady(SURFACES[tourId])
  }
}

/** The step to show on this page: the stored one, else the last before it, else the page's first. */
export function resolveStepIndex(steps: readonly TourStep[], pathname: string, storedId: string | null): number | null {
  const onPage = steps.flatMap(({ route }, index) => (route === pathname ? [index] : []))
  const stored = steps.findIndex(({ id }) => id === storedId)
  return onPage.findLast((index) => index <= stored) ?? onPage[0] ?? null
}

export interface ActiveTour {
  businessId: string
  tourId: TourId
  steps: readonly TourStep[]
  index: number
}

export interface TourMemory {
  getRecord: (tourId: TourId) => TourRecord
  /** The intro page whose first step the user has gone past during this visit. */
  passedIntroPath: string | null
  /** Something was typed on this page: a tour that nobody has asked for would cover it, and letters get lost. */
  hasTyped: boolean
}

/**
 * The one tour that shows something here. One that was begun goes first and, while it waits on another page, holds
 * back all that were not.
 */
export function pickActiveTour(context: TourContext, memory: TourMemory): ActiveTour | null {
  const { businessId, pathname } = context
  const candidates = TOUR_IDS.filter((tourId) => mayTakeTour(tourId, context)).map((tourId) => {
    const record = memory.getRecord(tourId)
    const steps = getTourSteps(tourId, context)
    const startsAnew = INTRO_PAGES[tourId] === pathname && memory.passedIntroPath !== pathname
    const index = isContentReady(tourId, context, record.status === 'in_progress')
      ? resolveStepIndex(steps, pathname, startsAnew ? null : record.stepId)
      : null
    return { tourId, steps, index, record, startsAnew }
  })
  const begun = candidates.filter(({ record }) => record.status === 'in_progress')
  const unseen = memory.hasTyped ? [] : candidates.filter(({ record }) => record.status === 'unseen')
  const waiting = begun.length > 0 ? begun : unseen
  const active = waiting.find(({ index }) => index !== null)
  if (!active || active.index === null) return null

  const { tourId, steps, index, record, startsAnew } = active
  const stored = steps.find(({ id }) => id === record.stepId)
  const waitsElsewhere = stored !== undefined && stored.route !== pathname && !startsAnew
  return waitsElsewhere ? null : { businessId, tourId, steps, index }
}

/**
 * The intro page whose first step lies behind the user once she moves to this step; null if there is none. It may be
 * the page that the tour is just leaving.
 */
export function getPassedIntroPath(
  { tourId, steps }: Pick<ActiveTour, 'tourId' | 'steps'>,
  step: TourStep,
  pathname: string,
): string | null {
  if (step === steps[0]) return null
  return [pathname, step.route].find((path) => path === INTRO_PAGES[tourId]) ?? null
}

/** The nearest step in a direction that can be shown on this page, else the nearest on another page. */
export function findShowableStep(
  { steps, index }: Pick<ActiveTour, 'steps' | 'index'>,
  direction: 'forwards' | 'backwards',
  pathname: string,
  isVisible: (anchor: TourStep['anchor']) => boolean,
): number | null {
  const indexes = steps.map((_, position) => position)
  const ahead = direction === 'forwards' ? indexes.slice(index + 1) : indexes.slice(0, index).reverse()
  const here = ahead.find((position) => {
    const candidate = steps[position]
    return candidate?.route === pathname && isVisible(candidate.anchor)
  })
  return here ?? ahead.find((position) => steps[position]?.route !== pathname) ?? null
}

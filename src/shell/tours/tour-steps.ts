/*
 * Turns the fixed steps of a tour into those that fit this page and this member. The context
 * passes through getStepsOnPage, which replaces, extends or narrows the catalogue's list, and
 * getTourSteps then drops the routes that the member may not open. Page signals count only if they
 * carry the current business id. mayTakeTour judges a tour as a whole, and pickActiveTour asks it
 * before it asks for steps.
 */
import { PERMISSIONS, type PermissionCode } from '@/session/workspace/permission-catalogue'
import { getVisibleSectionItems, SETTINGS_MENU_SECTIONS } from '../navigation/settings-menu'
import { mayOpen } from '../places/route-permissions'
import { SETTINGS_PATHS } from '../places/settings-paths'
import { TOUR_ANCHORS } from '../places/tour-anchors'
import { getTourDefinition, makeStep, step, type TourId, type TourStep } from './tour-catalogue'
import type {
  AppointmentStatusTourSignal,
  CustomerProfileTourSignal,
  ScheduleTourSignal,
  TourSignals,
  TourSignalValues,
} from './tour-signals'

/** What decides about tours: the page, the member and what the page has told of itself. */
export interface TourContext {
  businessId: string
  pathname: string
  /**
   * The query string; URLSearchParams takes it with or without the leading question mark.
   */
  search: string
  hasPermission: (code: PermissionCode) => boolean
  signals: TourSignalValues
}

const A = TOUR_ANCHORS
const TOP = { side: 'top' } as const

/**
 * Accepts exactly one segment after /appointments/. The $ inside the lookahead rules out the three
 * words only as a whole, so /appointments/created would still count as a detail page.
 */
const isAppointmentDetailPath = (path: string) => /^\/appointments\/(?!(?:create|history|v2)$)[^/]+$/.test(path)
const isCustomerDetailPath = (path: string) => /^\/customers\/(?!create$)[^/]+$/.test(path)

/** A new treatment of its own, not one that follows up another. */
export function isPlainServiceCreatePage({ pathname, search }: Pick<TourContext, 'pathname' | 'search'>): boolean {
  const query = new URLSearchParams(search)
  // Only the exact value 1 marks a follow-up, while a baseServiceId of mere spaces is ignored. An
  // absent parameter gives null and passes both tests.
  return pathname === '/services/create' && query.get('maintenance') !== '1' && !query.get('baseServiceId')?.trim()
}

/** A signal of the current business. */
function getOwnSignal<Name extends keyof TourSignals>(context: TourContext, name: Name): TourSignalValues[Name] {
  const signal = context.signals[name]
  // With no signal the left side is undefined, which equals no business id, so that gives null as
  // well.
  return signal?.businessId === context.businessId ? signal : null
}

/** Null unless the page says that its content is there. */
export function getReadySignal<Name extends Exclude<keyof TourSignals, 'schedule' | 'customersList'>>(
  context: TourContext,
  name: Name,
): TourSignalValues[Name] {
  const signal = getOwnSignal(context, name)
  return signal?.isReady ? signal : null
}

/**
 * This signal and the next have no isReady, which is why getReadySignal excludes them by type;
 * isContentReady judges them in its own way.
 */
export const getScheduleSignal = (context: TourContext) => getOwnSignal(context, 'schedule')
export const getCustomersListSignal = (context: TourContext) => getOwnSignal(context, 'customersList')

/**
 * The order decides: a confirmed visit that has started gets the text for started, and one
 * awaiting approval keeps the pending text even then. The group 'other' ends up with scheduled.
 */
function getStatusText(visit: AppointmentStatusTourSignal) {
  if (visit.isAutoCompleted) return 'appointmentStatus.status.autoCompleted'
  if (visit.statusGroup === 'pending_approval') return 'appointmentStatus.status.pending'
  if (visit.visitStarted) return 'appointmentStatus.status.started'
  return visit.statusGroup === 'confirmed' ? 'appointmentStatus.status.confirmed' : 'appointmentStatus.status.scheduled'
}

function getActionTexts(visit: AppointmentStatusTourSignal): Pick<TourStep, 'titleKey' | 'descriptionKey'> {
  // `as const` keeps the keys as literal types, which TextKey needs; plain strings would not
  // compile.
  const textsOf = (action: 'autoComplete' | 'completeNoShow' | 'complete' | 'cancel') =>
    ({
      titleKey: `appointmentStatus.actions.${action}.title`,
      descriptionKey: `appointmentStatus.actions.${action}.description`,
    }) as const
  if (visit.isAutoCompleted && visit.hasComplete) return textsOf('autoComplete')
  if (visit.hasConfirm) {
    // The title is the same either way; only the description depends on whether the visit can be
    // rejected.
    const answer = visit.hasReject ? 'confirmReject' : 'confirmCancel'
    return {
      titleKey: 'appointmentStatus.actions.confirm.title',
      descriptionKey: `appointmentStatus.actions.${answer}.description`,
    }
  }
  if (visit.hasComplete) return textsOf(visit.hasNoShow ? 'completeNoShow' : 'complete')
  return textsOf('cancel')
}

function getAppointmentSteps(visit: AppointmentStatusTourSignal, route: string): TourStep[] {
  const hasActions = visit.hasConfirm || visit.hasReject || visit.hasCancel || visit.hasComplete || visit.hasNoShow
  // Without an action or a reschedule there is no tour at all, not even its status step.
  if (!hasActions && !visit.hasReschedule) return []
  // The id is given because the last part of the text varies with the visit. A record that stopped
  // at 'status' is thus still found after the visit goes from scheduled to confirmed.
  const steps = [step(route, A.appointmentStatus, getStatusText(visit), { id: 'status' })]
  if (hasActions) {
    // Built with makeStep because title and description can come from two places, such as
    // confirm.title with confirmReject.description.
    steps.push(makeStep({ id: 'actions', route, anchor: A.appointmentActions, ...TOP, ...getActionTexts(visit) }))
  }
  if (visit.hasReschedule) steps.push(step(route, A.appointmentReschedule, 'appointmentStatus.reschedule'))
  return steps
}

function getCustomerSteps({ canEditVip, canBook }: CustomerProfileTourSignal, route: string): TourStep[] {
  const steps = [
    step(route, A.customerProfileHero, 'customerProfile.hero'),
    step(route, A.customerProfileAppointments, 'customerProfile.appointments'),
  ]
  if (canEditVip) steps.push(step(route, A.customerProfileVip, 'customerProfile.vip'))
  if (canBook) steps.push(step(route, A.customerProfileBook, 'customerProfile.book'))
  return steps
}

/** A team keeps its members' hours, a single person the salon's. */
function getScheduleSteps({ isTeam, showTimeOff, canSave }: ScheduleTourSignal): TourStep[] {
  // Goes into each step below, and a step is found only on a page whose path equals its route.
  const route = isTeam ? SETTINGS_PATHS.mySchedule : SETTINGS_PATHS.workingHours
  const steps = [
    makeStep({
      id: 'hours',
      route,
      anchor: A.scheduleHours,
      titleKey: 'settingsSchedule.hours.title',
      descriptionKey: `settingsSchedule.hours.${isTeam ? 'descriptionTeam' : 'descriptionSolo'}`,
    }),
  ]
  if (isTeam && showTimeOff) steps.push(step(route, A.scheduleTimeOff, 'settingsSchedule.timeOff'))
  if (canSave) steps.push(step(route, A.scheduleSave, 'settingsSchedule.save', TOP))
  return steps
}

function getBookingSteps(context: TourContext, steps: readonly TourStep[]): readonly TourStep[] {
  if (!getReadySignal(context, 'bookAppointment')?.hasMultiplePersonnel) return steps
  // Copies the step instead of changing it, since the catalogue's objects are shared. Ids and
  // order stay, so a stored step still fits.
  return steps.map((item) =>
    item.id === 'service' ? { ...item, descriptionKey: 'bookAppointment.service.descriptionTeam' } : item,
  )
}

/** The steps of a tour as this member would see them on this page. */
function getStepsOnPage(tourId: TourId, context: TourContext): readonly TourStep[] {
  const { pathname, hasPermission } = context
  const { steps } = getTourDefinition(tourId)
  switch (tourId) {
    case 'appointment-status': {
      // The path is tested first, so a signal left over from a detail page gives no steps
      // elsewhere. The current path then becomes the route of each step.
      const visit = isAppointmentDetailPath(pathname) && getReadySignal(context, 'appointmentStatus')
      return visit ? getAppointmentSteps(visit, pathname) : []
    }
    case 'customer-profile': {
      const customer = isCustomerDetailPath(pathname) && getReadySignal(context, 'customerProfile')
      return customer ? getCustomerSteps(customer, pathname) : []
    }
    case 'settings-schedule': {
      const schedule = getScheduleSignal(context)
      // Until the page has published its schedule the catalogue's single step is returned, but
      // isContentReady holds the tour back meanwhile.
      return schedule ? getScheduleSteps(schedule) : steps
    }
    case 'book-appointment':
      return getBookingSteps(context, steps)
    case 'follow-up-due':
      return getReadySignal(context, 'followUpDue')?.showFilters
        ? [...steps, step('/maintenance/due', A.followUpDueFilters, 'followUpDue.filters')]
        : steps
    case 'settings-overview': {
      // A section in which the member sees no item loses its step; the rest keep the order of the
      // catalogue.
      const sections = SETTINGS_MENU_SECTIONS.filter((section) => getVisibleSectionItems(section, hasPermission).length)
      const anchors = sections.map(({ tourAnchor }) => tourAnchor)
      return steps.filter(({ anchor }) => anchors.includes(anchor))
    }
    case 'settings-services': {
      // On /services this is false as well, so the staff step joins the list only on the plain
      // create page of a business with personnel.
      const hasStaff = isPlainServiceCreatePage(context) && getOwnSignal(context, 'services')?.hasPersonnel
      return hasStaff ? steps : steps.filter(({ id }) => id !== 'staff')
    }
    case 'settings-reports':
      // The catalogue's two steps belong to /reports/income. Another report gets just the range
      // step, placed on its own path.
      return pathname.startsWith('/reports/') && pathname !== '/reports/income'
        ? [step(pathname, A.reportsRange, 'settingsReports.range')]
        : steps
    default:
      return steps
  }
}

const TASK_PERMISSIONS: Partial<Record<TourId, PermissionCode>> = {
  'add-customer': PERMISSIONS.CUSTOMER_CREATE,
  'book-appointment': PERMISSIONS.APPOINTMENT_CREATE,
}

/** Whether the member may do at all what the tour shows. */
export function mayTakeTour(tourId: TourId, { hasPermission }: TourContext): boolean {
  const permission = TASK_PERMISSIONS[tourId]
  if (permission && !hasPermission(permission)) return false
  const { steps } = getTourDefinition(tourId)
  // An empty list is let through because its steps come from the page later; `some` alone would be
  // false for it and shut out appointment-status and customer-profile. Otherwise one route that
  // may be opened is enough, as getTourSteps removes the others.
  return steps.length === 0 || steps.some(({ route }) => mayOpen(route, hasPermission))
}

/** A page that the member may not open has no part in a tour. */
export const getTourSteps = (tourId: TourId, context: TourContext): TourStep[] =>
  getStepsOnPage(tourId, context).filter(({ route }) => mayOpen(route, context.hasPermission))

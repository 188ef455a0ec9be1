/*
 * Holds the guided tours as plain data: which tours exist, in what order they are considered, and
 * which steps each one walks through. Two small factories build the steps, one filling in defaults
 * for placement and interaction, the other deriving the id and both text keys from a single place
 * in the texts. The order of steps within a tour is the order in which the user meets them, and
 * one tour may cross several routes. The lists are a starting point: the code that picks a tour
 * first adapts them to the page and the member.
 */
import type { TextKey } from '@/texts'
import { SETTINGS_PATHS } from '../places/settings-paths'
import { TOUR_ANCHORS, type TourAnchor } from '../places/tour-anchors'

/** Of several tours that could show, the first in this list does. */
export const TOUR_IDS = [
  'dashboard-intro',
  'book-appointment',
  'appointment-status',
  'pending-confirmations',
  'add-customer',
  'customer-profile',
  'settings-overview',
  'settings-business-profile',
  'follow-up-due',
  'settings-services',
  'settings-personnel',
  'settings-schedule',
  'settings-website-publish',
  'settings-booking',
  'settings-appearance',
  'settings-wallet',
  'settings-sms',
  'settings-notifications',
  'settings-reports',
] as const

/**
 * Derived from the list, so a new id there makes the compiler ask for an entry in TOUR_STEPS,
 * which is a full Record.
 */
export type TourId = (typeof TOUR_IDS)[number]

export interface TourStep {
  /**
   * A record's stepId is matched against this by resolveStepIndex, so after a rename a tour that
   * stopped here falls back to the first step of the page. It has to be unique within its tour,
   * because the lookup takes the first match.
   */
  id: string
  /** The path of the page on which the step shows. */
  route: string
  /**
   * findShowableStep asks whether this element is visible and passes over the step on the current
   * page if it is not.
   */
  anchor: TourAnchor
  side: 'top' | 'bottom'
  align: 'center' | 'end'
  /** Whether the element that the step points at may be used meanwhile. */
  allowInteraction: boolean
  titleKey: TextKey<'tours'>
  /**
   * Kept apart from titleKey because the two need not share a place: settings-schedule has one
   * title, with descriptionSolo or descriptionTeam to go with it.
   */
  descriptionKey: TextKey<'tours'>
}

/** Places in the texts that hold a title and a description. */
type StepText = {
  /**
   * A key that ends in .title becomes the part before it, provided that the same part with
   * .description is a key too; all others become never and drop out of the union.
   * 'dashboardIntro.today' is accepted because both of its keys exist, and a place with a title
   * but no description is a compile error in step.
   */
  [Key in TextKey<'tours'>]: Key extends `${infer Place}.title`
    ? `${Place}.description` extends TextKey<'tours'>
      ? Place
      : never
    : never
}[TextKey<'tours'>]

/**
 * The five fields without a default are required; the others may be given to replace theirs.
 */
type StepFields = Pick<TourStep, 'id' | 'route' | 'anchor' | 'titleKey' | 'descriptionKey'> & Partial<TourStep>

/**
 * The spread comes last so that a given field beats its default. A field passed as undefined would
 * beat it too.
 */
export const makeStep = (fields: StepFields): TourStep => ({
  side: 'bottom',
  align: 'center',
  allowInteraction: false,
  ...fields,
})

/** A step with both of its texts in one place; unless told otherwise it is named after that place. */
export function step(
  route: string,
  anchor: TourAnchor,
  text: StepText,
  more: Partial<Omit<TourStep, 'route' | 'anchor'>> = {},
): TourStep {
  // 'addCustomer.create' gives 'create'. Without a dot lastIndexOf is -1, the slice starts at 0
  // and the whole text becomes the id.
  const id = text.slice(text.lastIndexOf('.') + 1)
  // What is in `more` wins over the derived values, which is how pending-confirmations gets the id
  // 'pending' where its text would give 'list'.
  return makeStep({ id, route, anchor, titleKey: `${text}.title`, descriptionKey: `${text}.description`, ...more })
}

const A = TOUR_ANCHORS
/**
 * Without `as const` the value would widen to string, which does not fit the type of side.
 */
const TOP = { side: 'top' } as const

/** What each tour shows where nothing about the page or the member changes it. */
const TOUR_STEPS: Record<TourId, readonly TourStep[]> = {
  'dashboard-intro': [
    step('/dashboard', A.dashboardToday, 'dashboardIntro.today'),
    step('/dashboard', A.dashboardUpcoming, 'dashboardIntro.upcoming'),
    step('/dashboard', A.dashboardNav, 'dashboardIntro.nav', TOP),
  ],
  'book-appointment': [
    step('/appointments', A.appointmentsSchedule, 'bookAppointment.schedule'),
    step('/appointments/create', A.appointmentCustomer, 'bookAppointment.customer'),
    step('/appointments/create', A.appointmentService, 'bookAppointment.service'),
    step('/appointments/create', A.appointmentDatetime, 'bookAppointment.datetime'),
    step('/appointments/create', A.appointmentBook, 'bookAppointment.book', { ...TOP, allowInteraction: true }),
  ],
  // Told from the visit and the customer that the page shows.
  'appointment-status': [],
  'customer-profile': [],
  'pending-confirmations': [
    step('/appointments', A.appointmentsPending, 'pendingConfirmations.list', { id: 'pending' }),
  ],
  'add-customer': [
    step('/customers', A.customersEmpty, 'addCustomer.empty', TOP),
    step('/customers', A.customersCreate, 'addCustomer.create', { align: 'end' }),
    step('/customers/create', A.customerIdentity, 'addCustomer.identity'),
    step('/customers/create', A.customerSave, 'addCustomer.save', { ...TOP, allowInteraction: true }),
  ],
  'settings-overview': [
    step(SETTINGS_PATHS.root, A.settingsBusiness, 'settingsOverview.business'),
    step(SETTINGS_PATHS.root, A.settingsPresence, 'settingsOverview.presence'),
    step(SETTINGS_PATHS.root, A.settingsAnalyze, 'settingsOverview.analyze'),
    step(SETTINGS_PATHS.root, A.settingsCommunication, 'settingsOverview.communication'),
    step(SETTINGS_PATHS.root, A.settingsAccount, 'settingsOverview.account'),
    step(SETTINGS_PATHS.root, A.settingsSupport, 'settingsOverview.support'),
  ],
  'settings-business-profile': [
    step(SETTINGS_PATHS.businessProfile, A.businessProfileBranding, 'settingsBusinessProfile.branding'),
    step(SETTINGS_PATHS.businessProfile, A.businessProfileContact, 'settingsBusinessProfile.contact'),
  ],
  'follow-up-due': [step('/maintenance/due', A.followUpDueList, 'followUpDue.list')],
  'settings-services': [
    step('/services', A.servicesList, 'settingsServices.list'),
    step('/services', A.servicesCreate, 'settingsServices.create'),
    step('/services/create', A.serviceBasics, 'settingsServices.basics'),
    step('/services/create', A.serviceStaff, 'settingsServices.staff'),
  ],
  'settings-personnel': [
    step('/personnel', A.personnelList, 'settingsPersonnel.list'),
    step('/personnel', A.personnelInvite, 'settingsPersonnel.invite'),
  ],
  'settings-schedule': [
    makeStep({
      id: 'hours',
      route: SETTINGS_PATHS.workingHours,
      anchor: A.scheduleHours,
      titleKey: 'settingsSchedule.hours.title',
      descriptionKey: 'settingsSchedule.hours.descriptionSolo',
    }),
  ],
  'settings-website-publish': [
    step(SETTINGS_PATHS.websitePublish, A.websitePublishStatus, 'settingsWebsitePublish.status'),
    step(SETTINGS_PATHS.websitePublish, A.websitePublishLink, 'settingsWebsitePublish.link'),
  ],
  'settings-booking': [
    step(SETTINGS_PATHS.websiteBooking, A.bookingMinNotice, 'settingsBooking.minNotice'),
    step(SETTINGS_PATHS.websiteBooking, A.bookingMaxAdvance, 'settingsBooking.maxAdvance'),
  ],
  'settings-appearance': [step(SETTINGS_PATHS.websiteAppearance, A.websiteAppearance, 'settingsAppearance.look')],
  'settings-wallet': [step('/wallet', A.walletBalance, 'settingsWallet.balance')],
  'settings-sms': [
    step('/settings/sms', A.smsCredits, 'settingsSms.credits'),
    step('/settings/sms', A.smsPackages, 'settingsSms.packages', TOP),
  ],
  'settings-notifications': [step('/settings/notifications', A.notificationEvents, 'settingsNotifications.events')],
  'settings-reports': [
    step('/reports/income', A.reportsQuestion, 'settingsReports.income'),
    step('/reports/income', A.reportsRange, 'settingsReports.range'),
  ],
}

/**
 * Hands out the shared array, not a copy, so callers have to build a new one to change anything.
 * An empty list means that the steps depend on the page, not that the tour has nothing to show.
 */
export const getTourDefinition = (id: TourId): { id: TourId; steps: readonly TourStep[] } => ({
  id,
  steps: TOUR_STEPS[id],
})

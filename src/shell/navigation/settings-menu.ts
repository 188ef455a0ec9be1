/*
 * Declares the settings menu and the support page's list as plain data and decides which entries a
 * member sees. Each entry names its text, its icon, what pressing it does and the conditions for
 * showing it. `getVisibleSectionItems` takes one section and a permission check and keeps the
 * entries whose conditions all hold, in their written order. It doesn't drop a section that ends
 * up empty; `getNavigationSections` does that for the navigation, after it has added links of its
 * own.
 */
import {
  Bell,
  BrushCleaning,
  CalendarCheck,
  CalendarClock,
  ChartLine,
  CircleQuestionMark,
  Clock,
  Globe,
  HandCoins,
  History,
  IdCard,
  type LucideIcon,
  MessageSquareText,
  Palette,
  Scissors,
  ShieldCheck,
  Smile,
  Store,
  Ticket,
  TrendingUp,
  UserRoundCog,
  UsersRound,
  Wallet,
} from 'lucide-react'
import { PERMISSIONS, type PermissionCode } from '@/session/workspace/permission-catalogue'
import { appConfig } from '@/shared/app-config'
import { type FEATURE_FLAGS, isFeatureFlagEnabled } from '@/shared/feature-flags'
import type { TextKey } from '@/texts'
import type { IconTone } from '@/ui/icon-tones'
import { hasAnyPermission } from '../places/route-permissions'
import { SETTINGS_PATHS } from '../places/settings-paths'
import { TOUR_ANCHORS, type TourAnchor } from '../places/tour-anchors'

/**
 * The three conditions `permission`, `unless` and `feature` are joined by "and", and one that is
 * left out doesn't restrict anything. An entry with none of them, such as the working hours, shows
 * to every member. Titles are text keys, not texts, so the lists can be built at import and
 * translated when they are read.
 */
export interface SettingsMenuItem {
  titleKey: TextKey<'settings'>
  subtitleKey?: TextKey<'settings'>
  icon: LucideIcon
  /**
   * The navigation takes over neither this nor the subtitle: `toLinks` keeps the path, the title
   * and the icon.
   */
  tone?: IconTone
  /**
   * The type decides what a press leads to and whether the entry reaches the navigation, where
   * only `route` passes. The others can still be visible in their section: payment settings is
   * `coming-soon`, so a member with the right to read business settings gets it from
   * `getVisibleSectionItems` but finds no link to it in the menu.
   */
  action:
    | { type: 'route'; path: string }
    | { type: 'external'; url: string }
    | { type: 'changelog' }
    | { type: 'clear-cache' }
    | { type: 'coming-soon' }
  /** What its page asks for; of several, any one suffices. */
  permission?: PermissionCode | readonly PermissionCode[]
  /** Whoever holds this finds the entry's page elsewhere. */
  unless?: PermissionCode
  /**
   * Tested on top of the rights: while the flag is off, the entry is hidden even from somebody who
   * holds every permission.
   */
  feature?: keyof typeof FEATURE_FLAGS
  /**
   * Has no say in whether the entry is visible. Only the website entry carries it.
   */
  previewId?: 'booking-status'
}

export interface SettingsMenuSection {
  /**
   * Serves as the section's identity too: `getNavigationSections` compares it with
   * `sections.subscription` and `sections.support` to know where to add its links. A key changed
   * here has to change there as well, or the link is no longer added.
   */
  titleKey: TextKey<'settings'>
  tourAnchor?: TourAnchor
  /**
   * The order here is the order shown, since filtering and mapping both keep it.
   */
  items: readonly SettingsMenuItem[]
}

const P = PERMISSIONS
/**
 * Without `as const` the type of `type` would widen to `string`, and the result would no longer
 * fit the `action` union.
 */
const to = (path: string) => ({ type: 'route', path }) as const

/**
 * Put together once, when the module loads, from the configured origin.
 */
export const HELP_URL = `${appConfig.publicSite.origin}/help`

/**
 * The permission of an entry has to agree with the route rule of its path, which the test beside
 * this file checks for each right alone. Where a page opens to several kinds of member, the entry
 * lists all their rights: somebody who holds only `SALON_FINANCE_PAYOUT` sees the finance desk but
 * not the finance reports, and both only with the `SALON_FINANCE` flag on. The feedback entry goes
 * the other way: `FEEDBACK_MANAGE` shows it, and `CUSTOMER_READ` takes it away again, which leaves
 * the customers section without an entry.
 */
export const SETTINGS_MENU_SECTIONS: readonly SettingsMenuSection[] = [
  {
    titleKey: 'sections.business',
    tourAnchor: TOUR_ANCHORS.settingsBusiness,
    items: [
      {
        titleKey: 'menu.hubBusiness',
        icon: Store,
        tone: 'primary',
        action: to(SETTINGS_PATHS.businessProfile),
        permission: P.BUSINESS_SETTINGS_READ,
      },
      { titleKey: 'menu.businessWorkingHours', icon: Clock, tone: 'primary', action: to(SETTINGS_PATHS.workingHours) },
      { titleKey: 'menu.mySchedule', icon: CalendarClock, tone: 'gold', action: to(SETTINGS_PATHS.mySchedule) },
      { titleKey: 'menu.services', icon: Scissors, tone: 'rose', action: to('/services'), permission: P.SERVICE_READ },
      {
        titleKey: 'menu.personnel',
        icon: UserRoundCog,
        tone: 'primary',
        action: to('/personnel'),
        permission: P.PERSONNEL_READ,
      },
    ],
  },
  {
    titleKey: 'sections.presence',
    tourAnchor: TOUR_ANCHORS.settingsPresence,
    items: [
      {
        titleKey: 'menu.websiteSettings',
        icon: Globe,
        tone: 'primary',
        action: to(SETTINGS_PATHS.websitePublish),
        permission: P.BUSINESS_SETTINGS_READ,
        previewId: 'booking-status',
      },
      {
        titleKey: 'menu.bookingSettings',
        icon: CalendarCheck,
        tone: 'primary',
        action: to(SETTINGS_PATHS.websiteBooking),
        permission: P.BUSINESS_SETTINGS_READ,
      },
      {
        titleKey: 'menu.appearanceSettings',
        icon: Palette,
        tone: 'fuchsia',
        action: to(SETTINGS_PATHS.websiteAppearance),
        permission: P.BUSINESS_SETTINGS_READ,
      },
      {
        titleKey: 'menu.paymentSettings',
        subtitleKey: 'menu.paymentSettingsDescription',
        icon: Wallet,
        action: { type: 'coming-soon' },
        permission: P.BUSINESS_SETTINGS_READ,
      },
    ],
  },
  {
    titleKey: 'sections.reports',
    tourAnchor: TOUR_ANCHORS.settingsAnalyze,
    items: [
      {
        titleKey: 'menu.reportIncome',
        icon: TrendingUp,
        tone: 'gold',
        action: to('/reports/income'),
        permission: P.REPORTS_VIEW,
      },
      {
        titleKey: 'menu.reportServices',
        icon: Scissors,
        tone: 'rose',
        action: to('/reports/services'),
        permission: P.REPORTS_VIEW,
      },
      {
        titleKey: 'menu.reportCustomers',
        icon: UsersRound,
        tone: 'primary',
        action: to('/reports/customers'),
        permission: P.REPORTS_VIEW,
      },
      {
        titleKey: 'menu.reportAppointments',
        icon: CalendarCheck,
        tone: 'primary',
        action: to('/reports/appointments'),
        permission: P.REPORTS_VIEW,
      },
      {
        titleKey: 'menu.reportPersonnel',
        icon: IdCard,
        tone: 'primary',
        action: to('/reports/personnel'),
        permission: P.REPORTS_VIEW,
      },
      {
        titleKey: 'menu.financeReports',
        icon: ChartLine,
        tone: 'gold',
        action: to('/finance/reports'),
        permission: P.SALON_FINANCE_REPORT,
        feature: 'SALON_FINANCE',
      },
    ],
  },
  {
    titleKey: 'sections.finance',
    items: [
      {
        titleKey: 'menu.financeDesk',
        icon: HandCoins,
        tone: 'gold',
        action: to('/finance'),
        permission: [
          P.SALON_FINANCE_CONFIGURE,
          P.SALON_FINANCE_INVOICE_MANAGE,
          P.SALON_FINANCE_REVIEW,
          P.SALON_FINANCE_PAYOUT,
          P.SALON_FINANCE_EARNINGS_SELF,
          P.SALON_FINANCE_REPORT,
        ],
        feature: 'SALON_FINANCE',
      },
    ],
  },
  {
    titleKey: 'sections.communication',
    tourAnchor: TOUR_ANCHORS.settingsCommunication,
    items: [
      {
        titleKey: 'menu.notifications',
        icon: Bell,
        tone: 'primary',
        action: to('/settings/notifications'),
        permission: P.SMS_VIEW,
      },
      {
        titleKey: 'menu.sms',
        icon: MessageSquareText,
        tone: 'primary',
        action: to('/settings/sms'),
        permission: P.SMS_VIEW,
      },
    ],
  },
  {
    titleKey: 'sections.customers',
    items: [
      {
        titleKey: 'menu.feedbackCsat',
        icon: Smile,
        tone: 'gold',
        action: to(SETTINGS_PATHS.feedback),
        permission: P.FEEDBACK_MANAGE,
        unless: P.CUSTOMER_READ,
      },
    ],
  },
  {
    titleKey: 'sections.subscription',
    tourAnchor: TOUR_ANCHORS.settingsAccount,
    items: [{ titleKey: 'menu.wallet', icon: Wallet, action: to('/wallet'), permission: P.ACCOUNTING_VIEW }],
  },
  {
    titleKey: 'sections.support',
    tourAnchor: TOUR_ANCHORS.settingsSupport,
    items: [{ titleKey: 'menu.hubSupport', icon: CircleQuestionMark, action: to(SETTINGS_PATHS.support) }],
  },
]

/** What the support page lists. */
export const SUPPORT_SECTIONS: readonly SettingsMenuSection[] = [
  {
    titleKey: 'hubs.support.sections.help',
    items: [
      { titleKey: 'menu.privacy', icon: ShieldCheck, action: to('/settings/privacy') },
      { titleKey: 'menu.tickets', icon: Ticket, tone: 'primary', action: to('/tickets') },
      { titleKey: 'menu.help', icon: CircleQuestionMark, action: { type: 'external', url: HELP_URL } },
    ],
  },
  {
    titleKey: 'hubs.support.sections.app',
    items: [
      { titleKey: 'menu.changelog', icon: History, action: { type: 'changelog' } },
      {
        titleKey: 'menu.clearCache',
        subtitleKey: 'menu.clearCacheDescription',
        icon: BrushCleaning,
        tone: 'destructive',
        action: { type: 'clear-cache' },
      },
    ],
  },
]

/** The entries of a section that a member may see. */
export const getVisibleSectionItems = (
  { items }: SettingsMenuSection,
  hasPermission: (code: PermissionCode) => boolean,
): SettingsMenuItem[] =>
  items.filter(
    ({ permission, unless, feature }) =>
      (!permission || hasAnyPermission(permission, hasPermission)) &&
      !(unless && hasPermission(unless)) &&
      (!feature || isFeatureFlagEnabled(feature)),
  )

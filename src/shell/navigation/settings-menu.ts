import {
  Bell,
  BrushCleaning,
  CalendarCheck,
  CalendarClock,
  ChartLine,
  CircleQuestionMark,
  Clock,
  Gift,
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
import { isFeatureFlagEnabled } from '@/shared/feature-flags'
import type { TextKey } from '@/texts'
import { SETTINGS_PATHS } from '../places/settings-paths'

export type SettingsMenuAction =
  | { type: 'route'; path: string }
  /** A page that lists further entries. */
  | { type: 'hub'; path: string }
  | { type: 'external'; url: string }
  | { type: 'changelog' }
  | { type: 'clear-cache' }
  | { type: 'coming-soon' }

export interface SettingsMenuItem {
  id: string
  titleKey: TextKey<'settings'>
  subtitleKey?: TextKey<'settings'>
  icon?: LucideIcon
  action: SettingsMenuAction
  permission?: PermissionCode
  /** Any one of these suffices. */
  anyPermissions?: readonly PermissionCode[]
  previewId?: 'booking-status'
}

const P = PERMISSIONS
const to = (path: string): SettingsMenuAction => ({ type: 'route', path })

/** Every entry that the menu and the settings pages can show. An entry asks for what its page asks for. */
export const SETTINGS_MENU_ITEMS = {
  hubBusiness: {
    id: 'hub-business',
    titleKey: 'menu.hubBusiness',
    icon: Store,
    action: to(SETTINGS_PATHS.businessProfile),
    permission: P.BUSINESS_SETTINGS_READ,
  },
  services: {
    id: 'services',
    titleKey: 'menu.services',
    icon: Scissors,
    action: to('/services'),
    permission: P.SERVICE_READ,
  },
  personnel: {
    id: 'personnel',
    titleKey: 'menu.personnel',
    icon: UserRoundCog,
    action: to('/personnel'),
    permission: P.PERSONNEL_READ,
  },
  websiteSettings: {
    id: 'website-settings',
    titleKey: 'menu.websiteSettings',
    icon: Globe,
    action: to(SETTINGS_PATHS.websitePublish),
    permission: P.BUSINESS_SETTINGS_READ,
    previewId: 'booking-status',
  },
  bookingSettings: {
    id: 'booking-settings',
    titleKey: 'menu.bookingSettings',
    icon: CalendarCheck,
    action: to(SETTINGS_PATHS.websiteBooking),
    permission: P.BUSINESS_SETTINGS_READ,
  },
  appearanceSettings: {
    id: 'appearance-settings',
    titleKey: 'menu.appearanceSettings',
    icon: Palette,
    action: to(SETTINGS_PATHS.websiteAppearance),
    permission: P.BUSINESS_SETTINGS_READ,
  },
  paymentSettings: {
    id: 'payment-settings',
    titleKey: 'menu.paymentSettings',
    subtitleKey: 'menu.paymentSettingsDescription',
    icon: Wallet,
    action: { type: 'coming-soon' },
    permission: P.BUSINESS_SETTINGS_READ,
  },
  businessWorkingHours: {
    id: 'business-working-hours',
    titleKey: 'menu.businessWorkingHours',
    icon: Clock,
    action: to(SETTINGS_PATHS.workingHours),
  },
  mySchedule: {
    id: 'my-schedule',
    titleKey: 'menu.mySchedule',
    icon: CalendarClock,
    action: to(SETTINGS_PATHS.mySchedule),
  },
  wallet: {
    id: 'wallet',
    titleKey: 'menu.wallet',
    icon: Wallet,
    action: to('/wallet'),
    permission: P.ACCOUNTING_VIEW,
  },
  inviteFriends: {
    id: 'invite-friends',
    titleKey: 'menu.inviteFriends',
    icon: Gift,
    action: to(SETTINGS_PATHS.inviteFriends),
  },
  sms: {
    id: 'sms',
    titleKey: 'menu.sms',
    icon: MessageSquareText,
    action: to('/settings/sms'),
    permission: P.SMS_VIEW,
  },
  notifications: {
    id: 'notifications',
    titleKey: 'menu.notifications',
    icon: Bell,
    action: to('/settings/notifications'),
    permission: P.SMS_VIEW,
  },
  feedbackCsat: {
    id: 'feedback-csat',
    titleKey: 'menu.feedbackCsat',
    icon: Smile,
    action: to(SETTINGS_PATHS.feedback),
    permission: P.FEEDBACK_MANAGE,
  },
  hubSupport: {
    id: 'hub-support',
    titleKey: 'menu.hubSupport',
    icon: CircleQuestionMark,
    action: { type: 'hub', path: SETTINGS_PATHS.support },
  },
  privacy: { id: 'privacy', titleKey: 'menu.privacy', icon: ShieldCheck, action: to('/settings/privacy') },
  tickets: { id: 'tickets', titleKey: 'menu.tickets', icon: Ticket, action: to('/tickets') },
  help: {
    id: 'help',
    titleKey: 'menu.help',
    icon: CircleQuestionMark,
    action: { type: 'external', url: `${appConfig.publicSite.origin}/help` },
  },
  changelog: { id: 'changelog', titleKey: 'menu.changelog', icon: History, action: { type: 'changelog' } },
  clearCache: {
    id: 'clear-cache',
    titleKey: 'menu.clearCache',
    subtitleKey: 'menu.clearCacheDescription',
    icon: BrushCleaning,
    action: { type: 'clear-cache' },
  },
  reportIncome: {
    id: 'report-income',
    titleKey: 'menu.reportIncome',
    icon: TrendingUp,
    action: to('/reports/income'),
    permission: P.REPORTS_VIEW,
  },
  reportServices: {
    id: 'report-services',
    titleKey: 'menu.reportServices',
    icon: Scissors,
    action: to('/reports/services'),
    permission: P.REPORTS_VIEW,
  },
  reportCustomers: {
    id: 'report-customers',
    titleKey: 'menu.reportCustomers',
    icon: UsersRound,
    action: to('/reports/customers'),
    permission: P.REPORTS_VIEW,
  },
  reportAppointments: {
    id: 'report-appointments',
    titleKey: 'menu.reportAppointments',
    icon: CalendarCheck,
    action: to('/reports/appointments'),
    permission: P.REPORTS_VIEW,
  },
  reportPersonnel: {
    id: 'report-personnel',
    titleKey: 'menu.reportPersonnel',
    icon: IdCard,
    action: to('/reports/personnel'),
    permission: P.REPORTS_VIEW,
  },
  financeReports: {
    id: 'finance-reports',
    titleKey: 'menu.financeReports',
    icon: ChartLine,
    action: to('/finance/reports'),
    permission: P.SALON_FINANCE_REPORT,
  },
  financeDesk: {
    id: 'finance-desk',
    titleKey: 'menu.financeDesk',
    icon: HandCoins,
    action: to('/finance'),
    anyPermissions: [
      P.SALON_FINANCE_CONFIGURE,
      P.SALON_FINANCE_INVOICE_MANAGE,
      P.SALON_FINANCE_REVIEW,
      P.SALON_FINANCE_PAYOUT,
      P.SALON_FINANCE_EARNINGS_SELF,
      P.SALON_FINANCE_REPORT,
    ],
  },
} as const satisfies Record<string, SettingsMenuItem>

export type SettingsMenuKey = keyof typeof SETTINGS_MENU_ITEMS

export const getSettingsMenuItem = (key: SettingsMenuKey): SettingsMenuItem => SETTINGS_MENU_ITEMS[key]
export const getSettingsMenuItems = (keys: readonly SettingsMenuKey[]): SettingsMenuItem[] =>
  keys.map(getSettingsMenuItem)

export interface SettingsMenuSection {
  id: 'business' | 'presence' | 'analyze' | 'finance' | 'communication' | 'customers' | 'account' | 'support'
  titleKey: TextKey<'settings'>
  itemIds: readonly SettingsMenuKey[]
}

const ALL_SECTIONS: readonly SettingsMenuSection[] = [
  {
    id: 'business',
    titleKey: 'sections.business',
    itemIds: ['hubBusiness', 'businessWorkingHours', 'mySchedule', 'services', 'personnel'],
  },
  {
    id: 'presence',
    titleKey: 'sections.presence',
    itemIds: ['websiteSettings', 'bookingSettings', 'appearanceSettings', 'paymentSettings'],
  },
  {
    id: 'analyze',
    titleKey: 'sections.reports',
    itemIds: [
      'reportIncome',
      'reportServices',
      'reportCustomers',
      'reportAppointments',
      'reportPersonnel',
      'financeReports',
    ],
  },
  { id: 'finance', titleKey: 'sections.finance', itemIds: ['financeDesk'] },
  { id: 'communication', titleKey: 'sections.communication', itemIds: ['notifications', 'sms'] },
  { id: 'customers', titleKey: 'sections.customers', itemIds: ['feedbackCsat'] },
  { id: 'account', titleKey: 'sections.subscription', itemIds: ['wallet'] },
  { id: 'support', titleKey: 'sections.support', itemIds: ['hubSupport'] },
]

export const SETTINGS_MENU_SECTIONS: readonly SettingsMenuSection[] = isFeatureFlagEnabled('SALON_FINANCE')
  ? ALL_SECTIONS
  : ALL_SECTIONS.filter(({ id }) => id !== 'finance').map((section) => ({
      ...section,
      itemIds: section.itemIds.filter((key) => key !== 'financeReports'),
    }))

/** Whether a member may see an entry at all. */
export function canSeeMenuItem(item: SettingsMenuItem, hasPermission: (code: PermissionCode) => boolean): boolean {
  if (item.permission && !hasPermission(item.permission)) return false
  return !item.anyPermissions || item.anyPermissions.some(hasPermission)
}

/** The entries of a section that a member may see. Who works with customers finds the survey's settings there. */
export function getVisibleSectionItems(
  section: SettingsMenuSection,
  hasPermission: (code: PermissionCode) => boolean,
): SettingsMenuItem[] {
  const keys = section.itemIds.filter((key) => key !== 'feedbackCsat' || !hasPermission(P.CUSTOMER_READ))
  return getSettingsMenuItems(keys).filter((item) => canSeeMenuItem(item, hasPermission))
}

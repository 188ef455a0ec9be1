import type { IconTone } from '@/ui/icon-tones'
import { TOUR_ANCHORS, type TourAnchor } from '../places/tour-anchors'
import type { SettingsMenuSection } from './settings-menu'

/** By the entry's id; every other entry is neutral. */
export const SETTINGS_ITEM_COLORS: Partial<Record<string, IconTone>> = {
  'hub-business': 'primary',
  'business-working-hours': 'primary',
  workspace: 'primary',
  personnel: 'primary',
  booking: 'primary',
  'website-settings': 'primary',
  'booking-settings': 'primary',
  notifications: 'primary',
  sms: 'primary',
  tickets: 'primary',
  'report-customers': 'primary',
  'report-appointments': 'primary',
  'report-personnel': 'primary',
  'my-schedule': 'gold',
  'feedback-csat': 'gold',
  'report-income': 'gold',
  'finance-reports': 'gold',
  'finance-desk': 'gold',
  services: 'rose',
  'report-services': 'rose',
  'appearance-settings': 'fuchsia',
  'invite-friends': 'fuchsia',
  'clear-cache': 'destructive',
}

/** What the settings page's own tour points at. */
export const SETTINGS_SECTION_TOUR_ANCHORS: Partial<Record<SettingsMenuSection['id'], TourAnchor>> = {
  business: TOUR_ANCHORS.settingsBusiness,
  presence: TOUR_ANCHORS.settingsPresence,
  analyze: TOUR_ANCHORS.settingsAnalyze,
  communication: TOUR_ANCHORS.settingsCommunication,
  account: TOUR_ANCHORS.settingsAccount,
  support: TOUR_ANCHORS.settingsSupport,
}

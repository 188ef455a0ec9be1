/*
 * Turns the settings menu into the app's navigation: each section's visible entries are reduced to
 * links, two links are added by hand, and sections left empty drop out. `useNavigationSections`
 * feeds in the member's rights and the campaign state, while `findClosestLink` picks the link to
 * mark for an open path.
 */
import { Gift, Headset, type LucideIcon } from 'lucide-react'
import { useHasActiveReferralCampaign } from '@/session/shared-queries'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import type { PermissionCode } from '@/session/workspace/permission-catalogue'
import { i18n } from '@/texts'
import { SETTINGS_PATHS } from '../places/settings-paths'
import { getVisibleSectionItems, SETTINGS_MENU_SECTIONS, type SettingsMenuItem } from './settings-menu'

export interface NavigationTarget {
  to: string
  label: string
  icon: LucideIcon
}

export interface NavigationSection {
  label: string
  links: NavigationTarget[]
}

/** Only what leads to a page of the app has a place in the menu. */
const toLinks = ({ action, icon, titleKey }: SettingsMenuItem): NavigationTarget[] =>
  action.type === 'route' ? [{ to: action.path, label: i18n.t(`settings:${titleKey}`), icon }] : []

export function getNavigationSections(
  hasPermission: (code: PermissionCode) => boolean,
  hasReferralCampaign: boolean,
): NavigationSection[] {
  return SETTINGS_MENU_SECTIONS.map((section) => {
    // `flatMap` lets `toLinks` drop an entry by returning an empty list.
    const links = getVisibleSectionItems(section, hasPermission).flatMap(toLinks)
    // Added before the empty sections are filtered out, so this link can keep the section for a
    // member without the wallet right.
    if (section.titleKey === 'sections.subscription' && hasReferralCampaign) {
      links.push({ to: SETTINGS_PATHS.inviteFriends, label: i18n.t('settings:menu.inviteFriends'), icon: Gift })
    }
    if (section.titleKey === 'sections.support') {
      links.push({ to: '/tickets/create', label: i18n.t('settings:navigation.contactSupport'), icon: Headset })
    }
    return { label: i18n.t(`settings:${section.titleKey}`), links }
  }).filter(({ links }) => links.length > 0)
}

export function useNavigationSections(): NavigationSection[] {
  return getNavigationSections(usePermissions().hasPermission, useHasActiveReferralCampaign())
}

/** The link that lies closest above the open page; of two equals the first. */
export function findClosestLink(pathname: string, links: readonly string[]): string | undefined {
  // The closing slash on both sides makes whole segments match: `/customers/7/` starts with
  // `/customers/`, `/customers-of-old/` does not. Only the path is lowercased, so a link with a
  // capital letter never matches.
  const path = `${pathname.toLowerCase()}/`
  return links
    .filter((to) => path.startsWith(`${to}/`))
    .reduce<string | undefined>((best, to) => (best && best.length >= to.length ? best : to), undefined)
}

import { Headset, type LucideIcon } from 'lucide-react'
import { useHasActiveReferralCampaign } from '@/session/shared-queries'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import type { PermissionCode } from '@/session/workspace/permission-catalogue'
import { i18n } from '@/texts'
import {
  getSettingsMenuItem,
  getVisibleSectionItems,
  SETTINGS_MENU_SECTIONS,
  type SettingsMenuItem,
} from './settings-menu'

export interface NavigationTarget {
  to: string
  label: string
  icon: LucideIcon
}

export interface NavigationSection {
  id: string
  label: string
  links: NavigationTarget[]
}

/** Only what leads to a page of the app has a place in the menu. */
function toLinks({ action, icon, titleKey }: SettingsMenuItem): NavigationTarget[] {
  const leadsToPage = action.type === 'route' || action.type === 'hub'
  return leadsToPage && icon ? [{ to: action.path, label: i18n.t(`settings:${titleKey}`), icon }] : []
}

export function getNavigationSections(
  hasPermission: (code: PermissionCode) => boolean,
  hasReferralCampaign: boolean,
): NavigationSection[] {
  return SETTINGS_MENU_SECTIONS.map((section) => {
    const links = getVisibleSectionItems(section, hasPermission).flatMap(toLinks)
    if (section.id === 'account' && hasReferralCampaign) links.push(...toLinks(getSettingsMenuItem('inviteFriends')))
    if (section.id === 'support') {
      links.push({ to: '/tickets/create', label: i18n.t('settings:navigation.contactSupport'), icon: Headset })
    }
    return { id: section.id, label: i18n.t(`settings:${section.titleKey}`), links }
  }).filter(({ links }) => links.length > 0)
}

export function useNavigationSections(): NavigationSection[] {
  return getNavigationSections(usePermissions().hasPermission, useHasActiveReferralCampaign())
}

/** The link that lies closest above the open page; of two equals the first. */
export function findClosestLink(pathname: string, links: readonly string[]): string | undefined {
  const path = `${pathname.toLowerCase()}/`
  return links
    .filter((to) => path.startsWith(`${to}/`))
    .reduce<string | undefined>((best, to) => (best && best.length >= to.length ? best : to), undefined)
}

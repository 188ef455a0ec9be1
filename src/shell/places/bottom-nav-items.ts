/*
 * Defines the entries of the bottom navigation and decides which of them a user sees, which one is
 * highlighted and how many columns the grid gets. The permission check comes from the caller, so
 * nothing here depends on the session's state.
 */
import { CalendarDays, House, type LucideIcon, Menu, Plus, UsersRound } from 'lucide-react'
import { PERMISSIONS, type PermissionCode } from '@/session/workspace/permission-catalogue'
import type { AnyTextKey } from '@/texts'

interface BottomNavBase {
  id: 'dashboard' | 'appointments' | 'create-appointment' | 'customers' | 'menu'
  labelKey: AnyTextKey
  icon: LucideIcon
}
export interface BottomNavLink extends BottomNavBase {
  kind: 'link' | 'create'
  path: string
}
/**
 * The menu has no path, so check the kind before reading one.
 */
type BottomNavItem = BottomNavLink | (BottomNavBase & { kind: 'menu' })

const BOTTOM_NAV_ITEMS: readonly BottomNavItem[] = [
  { kind: 'link', id: 'dashboard', path: '/dashboard', labelKey: 'dashboard:title', icon: House },
  { kind: 'link', id: 'appointments', path: '/appointments', labelKey: 'calendar:title', icon: CalendarDays },
  {
    kind: 'create',
    id: 'create-appointment',
    path: '/appointments/create',
    labelKey: 'appointments:actions.newAppointment',
    icon: Plus,
  },
  { kind: 'link', id: 'customers', path: '/customers', labelKey: 'customers:title', icon: UsersRound },
  { kind: 'menu', id: 'menu', labelKey: 'settings:more', icon: Menu },
]

/**
 * An entry missing here, such as the dashboard or the menu, is shown to everybody. A user without
 * any of these permissions is left with two.
 */
const BOTTOM_NAV_PERMISSIONS: Partial<Record<BottomNavItem['id'], PermissionCode>> = {
  appointments: PERMISSIONS.APPOINTMENT_READ,
  'create-appointment': PERMISSIONS.APPOINTMENT_CREATE,
  customers: PERMISSIONS.CUSTOMER_READ,
}

export function getVisibleBottomNavItems(hasPermission: (code: PermissionCode) => boolean): BottomNavItem[] {
  return BOTTOM_NAV_ITEMS.filter(({ id }) => {
    const permission = BOTTOM_NAV_PERMISSIONS[id]
    return !permission || hasPermission(permission)
  })
}

export function isBottomNavItemActive(pathname: string, path: string): boolean {
  if (path === '/dashboard') return pathname === '/dashboard' || pathname === '/'
  // Booking has a tab of its own.
  if (path === '/appointments' && pathname.startsWith('/appointments/create')) return false
  // A prefix is enough, so "/customers/7" keeps the customers' tab lit.
  return pathname.startsWith(path)
}

/**
 * Stays between 1 and 5: no entries still give one column.
 */
export const bottomNavGridColumns = (count: number): number => Math.min(Math.max(count, 1), 5)

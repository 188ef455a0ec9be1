/*
 * Works out which permission codes a member holds after a tick, and sorts codes into groups and
 * options for display. A selection of several ticks is broken into single toggles, where each one
 * starts from the list that the last one left. Every toggle ends in keepGrantable with the
 * viewer's grantable codes. Nothing is stored here between calls.
 */
import { serverLabel } from '@/texts/server-label'
import { keepGrantable } from './permission-presets'

type Codes = readonly string[]

/** Whoever may change something must be able to see it. */
const PERMISSION_DOMAIN_READ_CODES = new Map([
  ['appointment', 'appointment.read'],
  ['customer', 'customer.read'],
  ['service', 'service.read'],
  ['location', 'location.read'],
  ['personnel', 'personnel.read'],
  ['staff', 'staff.read'],
  ['working_hours', 'working_hours.read'],
  ['accounting', 'accounting.view'],
  ['reports', 'reports.view'],
  ['sms', 'sms.view'],
  ['business.settings', 'business.settings.read'],
])

const getFirstSegment = (code: string) => code.split('.')[0] ?? ''

/**
 * The two-segment domain has to be tested first: 'business.settings.read' belongs to
 * 'business.settings', whereas its first segment, 'business', has no read code in the map.
 */
const getPermissionDomain = (code: string) =>
  code.startsWith('business.settings.') ? 'business.settings' : getFirstSegment(code)

const getDomainReadPermission = (code: string) => PERMISSION_DOMAIN_READ_CODES.get(getPermissionDomain(code))

const isDomainReadPermission = (code: string) => getDomainReadPermission(code) === code

/** A granted code brings the read code of its domain along; a revoked read code takes the whole domain away. */
export function applyPermissionToggle(current: Codes, code: string, isGranted: boolean, grantable: Codes): string[] {
  // Revoking 'customer.read' drops 'customer.update' with it; revoking 'customer.update' drops
  // that code alone.
  const goesWith = (other: string) =>
    isDomainReadPermission(code) ? getPermissionDomain(other) === getPermissionDomain(code) : other === code
  // A code whose domain has no read code is listed twice here, and the Set below folds the pair
  // into one.
  const next = isGranted
    ? [...current, code, getDomainReadPermission(code) ?? code]
    : current.filter((other) => !goesWith(other))
  return keepGrantable([...new Set(next)], grantable)
}

/** Several ticks at once, as of a whole group. What was unticked goes first. */
export function applyPermissionSelection(current: Codes, next: Codes, grantable: Codes): Codes {
  const removed = current.filter((code) => !next.includes(code))
  const added = next.filter((code) => !current.includes(code))
  // With 'customer.read' unticked and 'customer.update' newly ticked, the removal empties the
  // domain and the grant then restores both codes. In the opposite order the removal would take
  // the new code away too.
  return [...removed, ...added].reduce(
    (codes, code) => applyPermissionToggle(codes, code, added.includes(code), grantable),
    current,
  )
}

const ACCESS_GROUPS = [
  { id: 'appointments', segments: ['appointment'] },
  { id: 'customers', segments: ['customer'] },
  { id: 'catalog', segments: ['service', 'location'] },
  { id: 'team', segments: ['personnel', 'staff', 'working_hours'] },
  { id: 'finance', segments: ['accounting', 'reports'] },
  { id: 'sms', segments: ['sms'] },
  { id: 'settings', segments: ['business'] },
] as const

export type AccessGroupId = (typeof ACCESS_GROUPS)[number]['id'] | 'other'

/**
 * Codes outside the listed segments land in 'other', so each code has a group.
 */
export const getAccessGroup = (code: string): AccessGroupId =>
  ACCESS_GROUPS.find(({ segments }) => segments.some((segment) => segment === getFirstSegment(code)))?.id ?? 'other'

export interface PermissionOption {
  key: string
  label: string
  /** The member holds it, and the viewer could not have given it. */
  readOnly: boolean
}

export const buildPermissionOptions = (grantable: Codes, assigned: Codes): PermissionOption[] =>
  [...new Set([...grantable, ...assigned])].sort().map((key) => ({
    key,
    label: serverLabel('personnel:detail.permissions.keys', key),
    readOnly: !grantable.includes(key),
  }))

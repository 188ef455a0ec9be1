import type { PermissionCode } from '@/session/workspace/permission-catalogue'
import { isSameSet } from '../same-set'

type Codes = readonly string[]

export const PERMISSION_PRESET_IDS = ['manager', 'receptionist', 'specialist', 'custom'] as const
export type PermissionPresetId = (typeof PERMISSION_PRESET_IDS)[number]

const SPECIALIST: readonly PermissionCode[] = [
  'appointment.read',
  'appointment.create',
  'appointment.update',
  'appointment.cancel',
  'appointment.complete',
  'customer.read',
  'customer.create',
  'customer.update',
  'service.read',
  'working_hours.read',
  // Without `personnel.read`: she plans her own time and doesn't see the team.
  'personnel.working_hours.self_manage',
  'personnel.blocked_time.self_manage',
]

const RECEPTIONIST: readonly PermissionCode[] = [
  ...SPECIALIST,
  'appointment.delete',
  'appointment.approve',
  'personnel.read',
  'staff.read',
  'sms.send',
  'sms.view',
  'reports.view',
  'feedback.view',
  'feedback.manage',
]

/** Nobody hands on a right that she lacks. */
export const keepGrantable = (codes: Codes, grantable: Codes): string[] =>
  codes.filter((code) => grantable.includes(code))

export function getPresetPermissionKeys(preset: PermissionPresetId, grantable: Codes): string[] {
  const codes = { manager: grantable, receptionist: RECEPTIONIST, specialist: SPECIALIST, custom: [] }[preset]
  return [...new Set(keepGrantable(codes, grantable))].sort((a, b) => a.localeCompare(b))
}

export const isPresetAvailable = (preset: PermissionPresetId, grantable: Codes): boolean =>
  preset === 'custom' || getPresetPermissionKeys(preset, grantable).length > 0

/**
 * The role whose rights the member has, as far as the viewer could have given them; null for a member without any.
 * Where several roles come down to the same rights, it is the `pressed` one.
 */
export function detectPermissionPreset(
  assigned: Codes,
  grantable: Codes,
  pressed?: PermissionPresetId | null,
): PermissionPresetId | null {
  if (pressed === 'custom') return pressed
  if (assigned.length === 0) return null
  const held = keepGrantable(assigned, grantable)
  const matches = (preset: PermissionPresetId) => isSameSet(held, getPresetPermissionKeys(preset, grantable))
  if (held.length === 0) return 'custom'
  return pressed && matches(pressed) ? pressed : (PERMISSION_PRESET_IDS.find(matches) ?? 'custom')
}

export type AccessSummary =
  { kind: 'empty' } | { kind: 'custom'; count: number } | { kind: 'preset'; presetId: PermissionPresetId }

export function summarizePermissionAccess(assigned: Codes, grantable: Codes): AccessSummary {
  const presetId = detectPermissionPreset(assigned, grantable)
  if (presetId === null) return { kind: 'empty' }
  return presetId === 'custom' ? { kind: 'custom', count: assigned.length } : { kind: 'preset', presetId }
}

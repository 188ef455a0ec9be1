/*
 * Derives everything a viewer may do with one team member from her permission codes and from two
 * facts about the record: whether it is her own, and whether it is the owner's. It is a plain
 * calculation without state, and its return type serves as the type of the rights.
 */
import { isBusinessOwnerPersonnel } from '@/session/salon/personnel-names'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import type { BusinessPersonnel } from '@/shared/lib/api/openapi/records/personnel'

interface Viewer {
  userId: string | undefined
  permissions: readonly string[]
}

export type MemberRights = ReturnType<typeof getMemberRights>

const KNOWN_PERMISSION_CODES: ReadonlySet<string> = new Set(Object.values(PERMISSIONS))

/** What the viewer may do with one member of the team, who may be the viewer herself. */
export function getMemberRights(personnel: BusinessPersonnel, { userId, permissions }: Viewer) {
  const can = (code: string) => permissions.includes(code)
  const managesTeam = can(PERMISSIONS.PERSONNEL_UPDATE)
  const canDelete = can(PERMISSIONS.PERSONNEL_DELETE)
  const managesAccess = managesTeam || can(PERMISSIONS.STAFF_MANAGE)
  // Without the first check, a viewer with no id and a record with no member would match, as
  // undefined equals undefined.
  const isOwnRecord = userId !== undefined && personnel.member?.id === userId
  const isTargetBusinessOwner = isBusinessOwnerPersonnel(personnel)
  const canUpdatePersonnel = can(PERMISSIONS.STAFF_MANAGE) && (isOwnRecord || managesTeam)
  // On her own record a viewer can toggle activity without the delete right, but can't remove
  // herself or change her own access. Her own hours need the self-manage code even if she manages
  // the team.
  return {
    isOwnRecord,
    isTargetBusinessOwner,
    canUpdatePersonnel,
    canReadNotes: canUpdatePersonnel || managesTeam,
    canAssignServicesPermission: managesTeam || can(PERMISSIONS.PERSONNEL_ASSIGN),
    canReadPermissionKeys: managesAccess,
    canManagePermissionKeys: managesAccess && !isOwnRecord && !isTargetBusinessOwner,
    /** Nobody gives what they lack. */
    grantablePermissionKeys: permissions.filter((code) => KNOWN_PERMISSION_CODES.has(code)),
    canToggleActiveInGeneral: canUpdatePersonnel && !isTargetBusinessOwner && (isOwnRecord || canDelete),
    canRemoveInGeneral: canDelete && !isOwnRecord,
    canEditPersonnelWorkingHours: isOwnRecord ? can(PERMISSIONS.WORKING_HOURS_SELF_MANAGE) : managesTeam,
    canManageBlockedTimes: managesTeam || (isOwnRecord && can(PERMISSIONS.BLOCKED_TIME_SELF_MANAGE)),
  }
}

import { getPersonnelRights } from '@/session/salon/PersonnelContext'
import { isBusinessOwnerPersonnel } from '@/session/salon/personnel-names'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import type { BusinessPersonnel } from '@/shared/lib/api/openapi/records/personnel'

interface Viewer {
  userId: string | undefined
  permissions: readonly string[]
}

export type MemberRights = ReturnType<typeof getMemberRights>

/** What the viewer may do with one member of the team, who may be the viewer herself. */
export function getMemberRights(personnel: BusinessPersonnel, { userId, permissions }: Viewer) {
  const team = getPersonnelRights(permissions)
  const can = (code: string) => permissions.includes(code)
  const isOwnRecord = userId !== undefined && personnel.member?.id === userId
  const isTargetBusinessOwner = isBusinessOwnerPersonnel(personnel)
  const canUpdatePersonnel = can(PERMISSIONS.STAFF_MANAGE) && (isOwnRecord || team.canManagePersonnel)
  return {
    isOwnRecord,
    isTargetBusinessOwner,
    canUpdatePersonnel,
    canAssignServicesPermission: team.canAssignServices,
    canReadPermissionKeys: team.canManageAccessRules,
    canManagePermissionKeys: team.canManageAccessRules && !isOwnRecord && !isTargetBusinessOwner,
    grantablePermissionKeys: team.grantablePermissionKeys,
    canToggleActiveInGeneral: canUpdatePersonnel && !isTargetBusinessOwner && (isOwnRecord || team.canDeletePersonnel),
    canRemoveInGeneral: team.canDeletePersonnel && !isOwnRecord,
    canEditPersonnelWorkingHours: isOwnRecord ? can(PERMISSIONS.WORKING_HOURS_SELF_MANAGE) : team.canManagePersonnel,
    canManageBlockedTimes: team.canManagePersonnel || (isOwnRecord && can(PERMISSIONS.BLOCKED_TIME_SELF_MANAGE)),
  }
}

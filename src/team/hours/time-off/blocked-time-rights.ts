import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import { type BlockedTimeFormMode, toBlockedTimeFormMode } from './scheduling-routes'

export interface BlockedTimeRights {
  canManageStaffBlocks: boolean
  canManageOwnBlocks: boolean
  canManageBusinessBlocks: boolean
}

export function useBlockedTimeRights(): BlockedTimeRights {
  const { hasPermission } = usePermissions()
  const canManageStaffBlocks = hasPermission(PERMISSIONS.PERSONNEL_UPDATE)
  return {
    canManageStaffBlocks,
    canManageOwnBlocks: canManageStaffBlocks || hasPermission(PERMISSIONS.BLOCKED_TIME_SELF_MANAGE),
    canManageBusinessBlocks: hasPermission(PERMISSIONS.BUSINESS_SETTINGS_UPDATE),
  }
}

export interface BlockedTimeTarget {
  mode: BlockedTimeFormMode
  /** The member whose time it is, in the personal mode. */
  personnelId?: string
  /** Why the user can't have the form. */
  refusal?: 'noBusinessRight' | 'noRecord' | 'notHers'
}

interface TargetQuestion {
  /** The one that is being edited. It belongs to its own member, whatever the address says. */
  block?: Pick<BlockedTime, 'personnelId'>
  address: URLSearchParams
  selfId: string | undefined
  rights: BlockedTimeRights
}

/** Whose time the form closes, and whether the user may do that. */
export function resolveBlockedTimeTarget({ block, address, selfId, rights }: TargetQuestion): BlockedTimeTarget {
  const isLocation = block ? !block.personnelId : toBlockedTimeFormMode(address.get('scope')) === 'location'
  if (isLocation) return { mode: 'location', refusal: rights.canManageBusinessBlocks ? undefined : 'noBusinessRight' }

  const personnelId = block?.personnelId || (rights.canManageStaffBlocks && address.get('personnelId')) || selfId
  const isAllowed =
    personnelId && (rights.canManageStaffBlocks || (rights.canManageOwnBlocks && personnelId === selfId))
  if (isAllowed) return { mode: 'personal', personnelId }
  return { mode: 'personal', refusal: selfId ? 'notHers' : 'noRecord' }
}

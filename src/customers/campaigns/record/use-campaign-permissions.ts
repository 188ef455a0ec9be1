import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'

/** Seeing campaigns is the routes' condition; writing, submitting, copying and cancelling take one more right. */
export const useCampaignPermissions = () => ({ canSend: useHasPermission(PERMISSIONS.SMS_SEND) })

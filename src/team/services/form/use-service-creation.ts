/*
 * Sends a new service to the server and leaves the page when that is done. A creation can fail
 * halfway, with the service stored but the rest not. The stored service is then kept in state, and
 * the next press continues from it instead of creating a second one.
 */
import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { tellUntoldFailure } from '@/session/error-toasts'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import { getApiErrorMessage } from '@/shared/lib/api/api-errors'
import { toast } from '@/ui/toasts/toast'
import {
  createServiceMutation,
  isAlreadyAddedError,
  PartlySavedError,
  type ServiceCreation,
  type StoredService,
} from '../data/service.mutations'
import type { StaffSelection } from '../data/staff-assignments'
import { useMayAssignStaff } from './ServiceStaffSection'
import { useServicesReturnPath } from './use-services-return-path'

interface Press extends Pick<ServiceCreation, 'target' | 'fields'> {
  /**
   * The choice as made in the form; send replaces it with null if the user may not assign staff.
   */
  staff: StaffSelection
  success: string
  onAlreadyAdded?: () => void
}

/** The press that creates a service. Once it is stored, every further press goes on with that one. */
export function useServiceCreation() {
  const { t } = useTranslation('services')
  const navigate = useNavigate()
  const returnPath = useServicesReturnPath()
  const mayAssign = useMayAssignStaff()
  const mayChange = useHasPermission(PERMISSIONS.SERVICE_UPDATE)
  const write = useWrite(useMutation(createServiceMutation(useBusinessId())))
  // Set through onStored, which travels with the creation itself, so it can be filled even when
  // the write as a whole fails.
  const [stored, setStored] = useState<StoredService>()

  function describeFailure(error: unknown): string {
    if (error instanceof PartlySavedError) return t('create.messages.partlySaved')
    // Here stored is the value from when the press was made. A first press that fails halfway is
    // therefore recognised by its error type above, and later ones by this state.
    return getApiErrorMessage(error, t(stored ? 'create.messages.partlySaved' : 'create.messages.error'))
  }

  function send({ target, fields, staff, success, onAlreadyAdded }: Press): void {
    const creation = { target: stored ?? target, fields, staff: mayAssign ? staff : null, onStored: setStored }
    void write.send(creation, {
      success,
      onDone: () => navigate(returnPath, { replace: true }),
      onFailed: (error) => {
        // An already added service isn't told as a failure: it gets a neutral toast, and the
        // caller may react to it.
        if (!isAlreadyAddedError(error)) return tellUntoldFailure(error, describeFailure(error))
        toast.info(t('create.alreadyAddedError'))
        onAlreadyAdded?.()
      },
    })
  }

  const isStored = stored !== undefined
  return {
    ...write,
    send,
    mayChange,
    isStored,
    /** What is stored holds what was typed; whoever may only add services can't mend it any more. */
    isFixed: isStored && !mayChange,
    lastTarget: write.variables?.target,
  }
}

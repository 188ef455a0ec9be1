/*
 * Turns a press on a service form's main button into one write. The mutation reports a newly
 * stored service through onStored, which puts it in state, and the next press then targets that
 * service instead of the one the form passes in. Success leads to the return path, replacing the
 * form in the history. Failure ends in a toast and leaves the form where it is.
 */
import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate, useSearchParams } from 'react-router'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import { getApiErrorMessage } from '@/shared/api-errors'
import { toast } from '@/ui/toasts/toast'
import {
  isAlreadyAddedError,
  PartlySavedError,
  type ServiceSave,
  type StoredService,
  saveServiceMutation,
} from '../data/service.mutations'
import type { StaffSelection } from '../data/staff-assignments'
import { resolveServicesReturnPath } from '../service-paths'

export const useServicesReturnPath = (): string => resolveServicesReturnPath(useSearchParams()[0].get('returnTo'))

interface Press extends Pick<ServiceSave, 'target' | 'fields'> {
  staff: StaffSelection
  success: string
  onAlreadyAdded?: () => void
}

/** The press on a form's main button. Once a new service is stored, every further press goes on with that one. */
export function useServiceSave() {
  const { t } = useTranslation('services')
  const navigate = useNavigate()
  const returnPath = useServicesReturnPath()
  const seesTeam = useHasPermission(PERMISSIONS.PERSONNEL_READ)
  const write = useWrite(useMutation(saveServiceMutation(useBusinessId())))
  const [stored, setStored] = useState<StoredService>()

  // stored is the value from the render that started the send, so it cannot show a service stored
  // during that same press. PartlySavedError covers that case and is tested first.
  function describeFailure(error: unknown, isNew: boolean): string {
    if (error instanceof PartlySavedError) return t('create.messages.partlySaved')
    if (!isNew) return getApiErrorMessage(error, t('edit.messages.error'))
    return getApiErrorMessage(error, t(stored ? 'create.messages.partlySaved' : 'create.messages.error'))
  }

  function send({ target, fields, staff, success, onAlreadyAdded }: Press): void {
    const save = { target: stored ?? target, fields, staff: seesTeam ? staff : null, onStored: setStored }
    void write.send(save, {
      success,
      onDone: () => navigate(returnPath, { replace: true }),
      onFailed: (error) => {
        // Asks the press's own target, not stored, so a retry of a new service keeps the wording
        // of a creation.
        if (!isAlreadyAddedError(error)) return void toast.error(describeFailure(error, !('id' in target)))
        toast.info(t('create.alreadyAddedError'))
        onAlreadyAdded?.()
      },
    })
  }

  // send must follow the spread, or write.send would take its place.
  return { ...write, send, isStored: stored !== undefined, lastTarget: write.variables?.target }
}

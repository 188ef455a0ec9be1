import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { useWrite } from '@/session/writes/use-write'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import { buildWorkspaceCreatePath, buildWorkspacePath } from '@/shell/places/auth-paths'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { toast } from '@/ui/toasts/toast'
import { useArchiveBusinessMutation } from './archive.mutations'
import { parseArchiveConflict } from './archive-conflict'
import { useArchivePrecheckQuery } from './archive-precheck.query'
import {
  ARCHIVE_START,
  type ArchiveProgress,
  getArchiveReasonText,
  resolveCancelFutureAppointments,
} from './archive-steps'

export interface ArchiveBusinessSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  businessId: string
  businessName: string
}

/** Starts anew at each opening, not at the closing: the sheet keeps its step on its way out. */
function useArchiveProgress(open: boolean, businessId: string) {
  const [progress, setProgress] = useState(ARCHIVE_START)
  const [wasOpen, setWasOpen] = useState(open)
  // Closed, it lets go of the count: the next opening must not begin with the old one.
  const { data, isPending, isPaused, refetch } = useArchivePrecheckQuery(open ? businessId : '')
  const counted = data?.upcomingAppointments

  if (open !== wasOpen) {
    setWasOpen(open)
    if (open) setProgress(ARCHIVE_START)
  } else if (counted !== undefined && counted !== progress.upcoming) {
    setProgress({ ...progress, upcoming: counted })
  } else if (open && progress.step === 'loading' && (!isPending || isPaused)) {
    // Without a count the sheet leads on: the service refuses if there are visits after all.
    setProgress({ ...progress, step: 'consequences' })
  }

  const change = (changes: Partial<ArchiveProgress>) => {
    setProgress((now) => ({ ...now, ...changes }))
    if (changes.step === 'appointments' || changes.step === 'appointments_retry') void refetch()
  }
  return { progress, change }
}

export function useArchiveFlow({ open, onOpenChange, businessId, businessName }: ArchiveBusinessSheetProps) {
  const { t } = useTranslation('business', { keyPrefix: 'archive' })
  const navigate = useNavigate()
  const { businessList, refreshWorkspace } = useWorkspace()
  const { progress, change } = useArchiveProgress(open, businessId)
  const { mutation, finish } = useArchiveBusinessMutation(businessId)
  const archive = useWrite(mutation, { open })
  const others = businessList.filter(({ id }) => id !== businessId)

  const leaveArchived = () => {
    if (others.length === 1) finish()
    // Without a business to go on with, the page's going does that: sooner, the gate would choose where to go.
    const chooser = others.length > 0 ? buildWorkspacePath(SETTINGS_PATHS.root) : buildWorkspaceCreatePath(null)
    void navigate(others.length === 1 ? SETTINGS_PATHS.root : chooser, { replace: true })
  }

  const close = () => {
    onOpenChange(false)
    if (progress.step === 'success') leaveArchived()
  }

  const onFailed = (error: unknown) => {
    const status = getHttpStatus(error)
    const conflict = parseArchiveConflict(error)
    if (status === 403 || status === 404) {
      toast.error(t(status === 403 ? 'errors.forbidden' : 'errors.alreadyArchived'))
      if (status === 404) void refreshWorkspace()
      close()
    } else if (conflict?.kind === 'UPCOMING_APPOINTMENTS') {
      change({ step: 'appointments_retry', blocking: conflict.upcomingAppointments })
    } else if (conflict?.kind === 'PAYMENT_SESSION') {
      change({ step: 'blocker_checkout' })
    } else {
      toast.error(t('errors.generic'))
    }
  }

  const submit = (cancelExplicitly?: boolean) => {
    const request = {
      cancelFutureAppointments: resolveCancelFutureAppointments(cancelExplicitly, progress.choice),
      reason: getArchiveReasonText(progress),
    }
    void archive.send(request, {
      success: t('successToast', { name: businessName }),
      failure: t('errors.generic'),
      onDone: (result) => result && change({ step: 'success', result }),
      onFailed,
    })
  }

  return {
    ...progress,
    /** When the count could not be read, a refusal may have told it. */
    upcoming: progress.upcoming ?? progress.blocking.length,
    businessName,
    others,
    isArchiving: archive.isPending,
    change,
    submit,
    close,
  }
}

export type ArchiveFlow = ReturnType<typeof useArchiveFlow>

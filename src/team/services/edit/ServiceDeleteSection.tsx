/*
 * Offers to delete a service and carries it out after a confirmation. The section holds only
 * whether the question is open; the dialog owns the write, leaves for the list of services when it
 * is done, and on failure shows the reason and closes. The dialog stays mounted while closed, so a
 * deletion under way keeps its handlers.
 */
import { Trash2, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useRecordWrite } from '@/session/writes/record-write'
import { getApiErrorMessage } from '@/shared/lib/api/api-errors'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { AlertCard } from '@/ui/AlertCard'
import { Button } from '@/ui/Button'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { toast } from '@/ui/toasts/toast'
import { deleteServiceMutation } from '../data/service.mutations'
import { SERVICES_PATH } from '../service-paths'

interface ServiceDeleteSectionProps {
  service: Service
  /**
   * Only picks the wording, here and in the dialog, that tells her about the follow-ups; the
   * deletion itself isn't given it.
   */
  hasLinkedMaintenance: boolean
}

/**
 * The button only opens the question. Its type is "button" because the section stands inside the
 * service's form, where a plain button would submit it.
 */
export function ServiceDeleteSection({ service, hasLinkedMaintenance }: ServiceDeleteSectionProps) {
  const { t } = useTranslation('services')
  const [isAsking, setIsAsking] = useState(false)
  return (
    <>
      <AlertCard
        variant="danger"
        className="mt-4"
        icon={<TriangleAlert />}
        title={t('detail.removeSection.title')}
        description={t(`detail.removeSection.${hasLinkedMaintenance ? 'subtitleWithMaintenance' : 'subtitle'}`)}
        action={
          <Button type="button" variant="destructive" size="sm" onClick={() => setIsAsking(true)}>
            <Trash2 aria-hidden />
            {t('actions.delete')}
          </Button>
        }
      />
      <ServiceDeleteDialog
        service={service}
        hasLinkedMaintenance={hasLinkedMaintenance}
        open={isAsking}
        onOpenChange={setIsAsking}
      />
    </>
  )
}

interface ServiceDeleteDialogProps extends ServiceDeleteSectionProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

function ServiceDeleteDialog({ service, hasLinkedMaintenance, open, onOpenChange }: ServiceDeleteDialogProps) {
  const { t } = useTranslation('services')
  const navigate = useNavigate()
  // Not tied to `open`: the page of a service that is gone is left even if the question was closed meanwhile.
  const removal = useRecordWrite(deleteServiceMutation(useBusinessId(), service), undefined, {
    // Replaces the history entry, so that the back button doesn't lead to the form of a service
    // that no longer exists.
    onDone: () => navigate(SERVICES_PATH, { replace: true }),
  })

  const remove = () =>
    removal.send({
      success: t('delete.success'),
      // The question is closed on failure, so the reason is told in a toast, with a general text
      // as the fallback. To try again she opens the question anew.
      onFailed: (error) => {
        toast.error(getApiErrorMessage(error, t('delete.error')))
        onOpenChange(false)
      },
    })

  // The sheet gets the write itself besides `onConfirm`, so it can follow the deletion while it
  // runs.
  return (
    <ConfirmSheet
      open={open}
      onOpenChange={onOpenChange}
      title={t('delete.title')}
      description={t(hasLinkedMaintenance ? 'delete.descriptionWithMaintenance' : 'delete.description', {
        name: service.name,
      })}
      confirmLabel={t('delete.confirm')}
      cancelLabel={t('delete.cancel')}
      busyLabel={t('delete.submitting')}
      write={removal}
      onConfirm={remove}
    />
  )
}

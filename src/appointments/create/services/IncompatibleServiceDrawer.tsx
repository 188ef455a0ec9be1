/*
 * Offers a separate booking for a service that the cart has refused, and hands its id to the
 * parent on confirmation.
 */
import { useTranslation } from 'react-i18next'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import type { ServiceEligibilityReason } from './service-eligibility'

export interface RefusedService {
  id: string
  reason: ServiceEligibilityReason
}

interface IncompatibleServiceDrawerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  /**
   * Needed even while the sheet is closed, since its reason picks the texts at each render.
   */
  service: RefusedService
  onBookSeparate: (serviceId: string) => void
}

/** Tells why a service can't join the cart. */
export function IncompatibleServiceDrawer({ service, onBookSeparate, ...sheet }: IncompatibleServiceDrawerProps) {
  const { t } = useTranslation('appointments', { keyPrefix: 'create.wizard.incompatibleService' })
  // Just the full cart has words of its own. Every other reason reads as a lack of shared staff,
  // and so would one newly added to the type.
  const isFull = service.reason === 'max-services'
  return (
    <ConfirmSheet
      {...sheet}
      variant="default"
      write={null}
      title={t(isFull ? 'maxTitle' : 'title')}
      description={t(isFull ? 'maxBody' : 'noSharedStaffBody')}
      confirmLabel={t('bookSeparate')}
      cancelLabel={t('gotIt')}
      onConfirm={() => onBookSeparate(service.id)}
    />
  )
}

import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import type { ServiceEligibilityReason } from './service-eligibility'

export interface RefusedService {
  id: string
  reason: ServiceEligibilityReason
}

interface IncompatibleServiceDrawerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  service: RefusedService
  onBookSeparate: (serviceId: string) => void
}

/** Tells why a service can't join the cart. */
export function IncompatibleServiceDrawer({ service, onBookSeparate, ...sheet }: IncompatibleServiceDrawerProps) {
  const { t } = useTranslation('appointments', { keyPrefix: 'create.wizard.incompatibleService' })
  const isFull = service.reason === 'max-services'
  return (
    <ResponsiveDrawer
      {...sheet}
      title={t(isFull ? 'maxTitle' : 'title')}
      description={t(isFull ? 'maxBody' : 'noSharedStaffBody')}
      footer={
        <div className="flex flex-col gap-2">
          <Button type="button" onClick={() => onBookSeparate(service.id)}>
            {t('bookSeparate')}
          </Button>
          <Button type="button" variant="outline" onClick={() => sheet.onOpenChange(false)}>
            {t('gotIt')}
          </Button>
        </div>
      }
    />
  )
}

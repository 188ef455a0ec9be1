import { Info, TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { InlineNotice } from '@/ui/InlineNotice'
import { type CartConflict, joinServiceNames } from './service-cart-catalog'
import type { ServiceCart } from './use-appointment-service-cart'

const CONFLICT_TEXTS = {
  'parent-with-maintenance': 'serviceSelection.cartConflict.parentWithMaintenance',
  'maintenance-with-parent': 'serviceSelection.cartConflict.maintenanceWithParent',
} as const

export function CartConflictNotice({ conflict }: { conflict: CartConflict | null }) {
  const { t } = useTranslation('appointments')
  return conflict && <WarningNotice message={t(CONFLICT_TEXTS[conflict])} />
}

const WarningNotice = ({ message }: { message: ReactNode }) => (
  <InlineNotice variant="warning" icon={<TriangleAlert />} message={message} />
)

interface CreateFormNoticesProps {
  cart: ServiceCart
  onBookSeparate: (serviceId: string) => void
}

/** What is wrong with the cart as it stands. */
export function CreateFormNotices({ cart, onBookSeparate }: CreateFormNoticesProps) {
  const { t } = useTranslation('appointments')
  const services = cart.selectedServices.flatMap(({ id }) => cart.resolveCatalogServiceById(id) ?? [])
  const names = joinServiceNames(services)
  const last = services.length > 1 ? services.at(-1) : undefined
  return (
    <>
      {cart.cartHasParentMaintenanceConflict ? (
        <WarningNotice message={t('validation.parentMaintenanceConflict')} />
      ) : (
        <CartConflictNotice conflict={cart.lastCartConflict} />
      )}
      {cart.hasNoCommonStaff && names && (
        <WarningNotice
          message={
            last ? (
              <>
                <p>{t('serviceSelection.noCommonStaff.multiple', { serviceNames: names })}</p>
                <Button variant="outline" size="sm" className="mt-2" onClick={() => onBookSeparate(last.id)}>
                  {t('create.wizard.incompatibleService.bookSeparate')}
                </Button>
              </>
            ) : (
              t('serviceSelection.noCommonStaff.single', { serviceName: names })
            )
          }
        />
      )}
      {cart.personnelInvalidatedNotice && (
        <InlineNotice icon={<Info />} message={t('create.notices.personnelInvalidated')} />
      )}
    </>
  )
}

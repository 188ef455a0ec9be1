/*
 * Renders the notices that the cart's flags call for. A conflict that stands in the cart takes the
 * place of the last recorded one, while the notices about staff can appear beside either.
 */
import { Info, TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { InlineNotice } from '@/ui/InlineNotice'
import { type CartConflict, joinServiceNames } from './service-cart-catalog'
import type { ServiceCart } from './use-appointment-service-cart'

const CONFLICT_TEXTS = {
  'parent-with-maintenance': 'serviceSelection.cartConflict.parentWithMaintenance',
  'maintenance-with-parent': 'serviceSelection.cartConflict.maintenanceWithParent',
} as const

/**
 * Renders nothing for null, so a caller can pass the cart's last conflict without checking it.
 */
export function CartConflictNotice({ conflict }: { conflict: CartConflict | null }) {
  const { t } = useTranslation('appointments')
  return conflict && <WarningNotice message={t(CONFLICT_TEXTS[conflict])} />
}

const WarningNotice = ({ message }: { message: string }) => (
  <InlineNotice variant="warning" icon={<TriangleAlert />} message={message} />
)

/** What is wrong with the cart as it stands. */
export function CreateFormNotices({ cart }: { cart: ServiceCart }) {
  const { t } = useTranslation('appointments')
  // Ids that the catalog can't resolve are dropped, so the wording follows the services found:
  // with two chosen and one found, the singular text appears.
  const services = cart.selectedServices.flatMap(({ id }) => cart.resolveCatalogServiceById(id) ?? [])
  // Without any names the warning about staff is held back, as it would have no service to speak
  // of.
  const names = joinServiceNames(services)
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
            services.length === 1
              ? t('serviceSelection.noCommonStaff.single', { serviceName: names })
              : t('serviceSelection.noCommonStaff.multiple', { serviceNames: names })
          }
        />
      )}
      {cart.personnelInvalidatedNotice && (
        <InlineNotice icon={<Info />} message={t('create.notices.personnelInvalidated')} />
      )}
    </>
  )
}

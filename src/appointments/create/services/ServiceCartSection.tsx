/*
 * Shows the service part of the booking form: the chosen services, the follow-ups on offer, the
 * choice of staff and the way into the picker. The rows and the picker work on the same `cart`
 * object from the parent, so a removal here and a choice there change one selection. The picker's
 * component is drawn once its module has loaded, and until then the buttons show that it is
 * opening.
 */
import { Plus, X } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { MaintenanceSuggestion } from '@/shared/lib/api/openapi/records/services'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { FormSection } from '@/ui/fields/FormSection'
import { TextSkeleton } from '@/ui/Placeholders'
import { Spinner } from '@/ui/Spinner'
import type { DraftService } from '../appointment-draft.store'
import { PickerTrigger } from '../PickerTrigger'
import { usePicker } from '../use-picker'
import { MaintenanceSuggestionRow } from './MaintenanceSuggestionRow'
import { StaffChipsSkeleton, StaffChoice } from './StaffChoice'
import { describeService } from './service-cart-catalog'
import type { ServiceCart } from './use-appointment-service-cart'

/**
 * The dynamic import lets the drawer's code stay out of the page's own bundle until it is wanted.
 * Declared outside the component, the function stays the same across renders.
 */
const loadPicker = () => import('./ServicePickerDrawer')

interface ServiceCartSectionProps {
  cart: ServiceCart
  /** The address names a service, and the list that holds it is on its way. */
  isComing: boolean
  /**
   * A `serviceId` may occur just once here, because it is the key of its row.
   */
  maintenanceSuggestions: readonly MaintenanceSuggestion[]
  onAddMaintenanceSuggestion: (suggestion: MaintenanceSuggestion) => void
  /** Starts another booking for a service that can't join this one. */
  onBookSeparate: (serviceId: string) => void
}

export function ServiceCartSection({
  cart,
  isComing,
  maintenanceSuggestions,
  onAddMaintenanceSuggestion,
  onBookSeparate,
}: ServiceCartSectionProps) {
  const { t } = useTranslation('appointments')
  const picker = usePicker(loadPicker)
  // The staff list is undefined while nobody knows who can do the cart; the default gives
  // `StaffChoice` an array even then.
  const { selectedServices, tryToggleService, cartAssignableStaff = [] } = cart
  // Suggestions count as content: with one on offer and nothing chosen, the list takes the place
  // of the large trigger, and the button in the header is the way to the picker. An awaited
  // service counts too, so the empty hint doesn't flash up before it arrives.
  const isEmpty = selectedServices.length === 0 && maintenanceSuggestions.length === 0 && !isComing
  // Both ways into the picker go through here, so that neither opens it with the notice of an
  // earlier conflict still standing.
  const openPicker = () => {
    cart.clearCartConflictNotice()
    picker.show()
  }
  return (
    <FormSection
      title={t('create.service.sectionTitle')}
      subtitle={isEmpty && t('create.service.emptyHint')}
      tourAnchor={TOUR_ANCHORS.appointmentService}
      action={
        <Button type="button" variant="secondary" size="sm" aria-busy={picker.isOpening} onClick={openPicker}>
          {picker.isOpening ? <Spinner /> : <Plus aria-hidden />}
          {t('create.service.add')}
        </Button>
      }
    >
      {isEmpty ? (
        <PickerTrigger
          icon={Plus}
          title={t('create.service.selectTrigger')}
          isOpening={picker.isOpening}
          onClick={openPicker}
        />
      ) : (
        <ul className="flex flex-col gap-3">
          {isComing && selectedServices.length === 0 && <CartRowSkeleton />}
          {selectedServices.map((service) => (
            <CartRow key={service.id} service={service} onRemove={() => tryToggleService(service.id)} />
          ))}
          {maintenanceSuggestions.map((suggestion) => (
            <MaintenanceSuggestionRow
              key={suggestion.serviceId}
              suggestion={suggestion}
              onAdd={() => onAddMaintenanceSuggestion(suggestion)}
            />
          ))}
        </ul>
      )}
      {cart.showAssignableStaffLoading && <StaffChipsSkeleton />}
      {cart.showStaff && <StaffChoice staff={cartAssignableStaff} chosenId={cart.effectivePersonnelId} />}
      {picker.module && (
        <picker.module.ServicePickerDrawer {...picker.sheet} cart={cart} onBookSeparate={onBookSeparate} />
      )}
    </FormSection>
  )
}

/**
 * `onRemove` is the cart's toggle for this service. It works as a removal because the row is drawn
 * from the list of chosen services. The button shows just an icon, so its label names the service,
 * which tells several such buttons apart for a screen reader.
 */
function CartRow({ service, onRemove }: { service: DraftService; onRemove: () => void }) {
  const { t } = useTranslation('appointments')
  return (
    <li className="flex items-center gap-3">
      <div className="min-w-0 flex-1">
        <p className="truncate font-semibold text-body-2 text-ink">{service.name}</p>
        <p className="text-caption text-ink-3">{describeService(service)}</p>
      </div>
      <Button
        type="button"
        variant="ghost"
        size="sm"
        icon
        aria-label={t('create.service.remove', { name: service.name })}
        onClick={onRemove}
        className="-me-2 text-ink-2"
      >
        <X aria-hidden />
      </Button>
    </li>
  )
}

/**
 * Holds the place of a service named by the address while the cart is empty. As soon as any
 * service is chosen, the real rows stand alone.
 */
const CartRowSkeleton = () => (
  <li aria-busy>
    <TextSkeleton className="h-11 justify-center" />
  </li>
)

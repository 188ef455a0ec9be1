/*
 * Offers a customer the follow-up services that are due, and turns an accepted one into a new
 * visit. What the query returns passes two filters: the catalogue settles what can still be
 * booked, then the customer's state and the cart settle what is worth showing. Accepting one
 * rewrites the draft store first and the address after it, so that both describe the same visit.
 */
import { useLocation, useNavigate } from 'react-router'
import { buildAppointmentCreatePath } from '@/appointments/create-paths'
import { useMaintenanceSuggestionsQuery } from '@/appointments/visit-data/maintenance-suggestions.query'
import type { MaintenanceSuggestion } from '@/shared/lib/api/openapi/records/services'
import { useAppointmentDraftStore } from '../appointment-draft.store'
import type { ServiceCartCatalog } from './service-cart-catalog'
import type { ServiceCart } from './use-appointment-service-cart'

/** The follow-up must still be offered, and so must what it follows. */
export const filterBookableMaintenanceSuggestions = (
  suggestions: readonly MaintenanceSuggestion[],
  catalog: ServiceCartCatalog,
): MaintenanceSuggestion[] =>
  suggestions.filter(({ serviceId, baseServiceId }) => {
    const followUp = catalog.get(serviceId)
    // The two lookups treat a missing entry differently. A follow-up that the catalogue doesn't
    // list is dropped, while an unlisted base service gives undefined, which is not false, and
    // lets the follow-up through. Only a base that is listed as inactive removes it.
    return followUp?.isMaintenanceService && followUp.isActive && catalog.get(baseServiceId)?.isActive !== false
  })

/** What the customer is due for and hasn't booked. */
export const getVisibleMaintenanceSuggestions = (
  suggestions: readonly MaintenanceSuggestion[],
  cartIds: readonly string[],
): MaintenanceSuggestion[] =>
  suggestions.filter(
    ({ serviceId, isDue, hasFutureMaintenanceAppointment }) =>
      isDue && !hasFutureMaintenanceAppointment && !cartIds.includes(serviceId),
  )

export function useCreateMaintenanceSuggestions(businessId: string, customerId: string, cart: ServiceCart) {
  const navigate = useNavigate()
  const { state } = useLocation()
  const { serviceCartCatalog, selectedServiceIds, resolveCatalogServiceById, clearCartConflictNotice } = cart
  const { data = [] } = useMaintenanceSuggestionsQuery(businessId, customerId)

  /** A follow-up is a visit of its own, so it takes the cart's place. */
  function handleAddMaintenanceSuggestion(suggestion: MaintenanceSuggestion): void {
    const { serviceId: id, baseServiceId, parentServiceName, maintenanceServiceName } = suggestion
    const { selectedDate, setServices, setPersonnelId } = useAppointmentDraftStore.getState()
    // A service that can't be resolved still goes into the cart, under the suggestion's own name
    // and with a price and duration of 0.
    const { name = maintenanceServiceName, price = 0, duration = 0 } = resolveCatalogServiceById(id) ?? {}
    setServices([{ id, name, price, duration, isMaintenance: true, baseServiceId, parentServiceName }])
    // The member was picked for the cart that has just been replaced, so the pick goes with it.
    setPersonnelId('')
    clearCartConflictNotice()
    const params = { customerId, date: selectedDate, maintenanceServiceId: id, parentServiceId: baseServiceId }
    // Replacing the history entry keeps the back button from returning to the former cart's
    // address. The location state is passed on because a navigation without it would drop it.
    void navigate(buildAppointmentCreatePath(params), { replace: true, state })
  }

  // Until the suggestions have arrived, data is an empty list and nothing is offered.
  const bookable = filterBookableMaintenanceSuggestions(data, serviceCartCatalog)
  return {
    maintenanceSuggestions: getVisibleMaintenanceSuggestions(bookable, selectedServiceIds),
    handleAddMaintenanceSuggestion,
  }
}

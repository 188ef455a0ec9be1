/*
 * Joins the business's services, the staff and the draft into one object that the booking form
 * reads and changes the cart through. The fetched list is turned into a display list and a lookup
 * by id; the ids in the draft decide which staff are loaded, and these feed the eligibility of
 * each service. Selection lives in the draft store, while the last conflict is local state of this
 * hook.
 */
import { useMemo, useState } from 'react'
import { QUIET } from '@/session/error-toasts'
import { useBusinessServices } from '@/session/salon/services.query'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { canAddService, useAppointmentDraftStore } from '../appointment-draft.store'
import {
  buildServiceCartCatalog,
  type CartConflict,
  type CatalogService,
  findCartConflict,
  hasParentMaintenanceConflict,
  listCatalogServices,
  toCatalogService,
  toDraftService,
} from './service-cart-catalog'
import {
  evaluateServiceEligibility,
  getStaffWhoCanPerformAll,
  mapEligibleStaff,
  type ServiceEligibility,
} from './service-eligibility'
import { useCartStaff } from './use-cart-staff'

/**
 * One shared array, because a new one on each render would make both memos below run again while
 * there is no data.
 */
const NO_SERVICES: Service[] = []

function useServiceCatalog(businessId: string) {
  // Named one by one: only what is read here draws the picker again when it changes.
  const { data, error, isPending, isError, isEnabled, isPaused, refetch } = useBusinessServices(businessId, {
    includeMaintenances: true,
    refetchOnMount: 'always',
    meta: QUIET,
  })
  const servicesRaw = data ?? NO_SERVICES
  const catalogServices = useMemo(() => listCatalogServices(servicesRaw), [servicesRaw])
  const serviceCartCatalog = useMemo(() => buildServiceCartCatalog(servicesRaw), [servicesRaw])

  /** Null while the list isn't there, or for an id that it doesn't hold. */
  function resolveCatalogServiceById(id: string): CatalogService | null {
    // Looks among the bookable services first, as these carry the parent's name and include nested
    // follow-ups. The raw list is the fallback, for instance for a service that has been turned
    // off.
    const listed = servicesRaw.find((service) => service.id === id)
    return catalogServices.find((service) => service.id === id) ?? (listed ? toCatalogService(listed) : null)
  }

  return {
    servicesQuery: { data, error, isPending, isError, isEnabled, isPaused, refetch },
    servicesRaw,
    catalogServices,
    serviceCartCatalog,
    resolveCatalogServiceById,
  }
}

/** What the visit is for and who does it: the draft's services, and the rules about what can join them. */
export function useAppointmentServiceCart(businessId: string) {
  const catalog = useServiceCatalog(businessId)
  const { catalogServices, serviceCartCatalog, resolveCatalogServiceById } = catalog
  const selectedServices = useAppointmentDraftStore((draft) => draft.services)
  const selectedServiceIds = useMemo(() => selectedServices.map(({ id }) => id), [selectedServices])
  const staff = useCartStaff(businessId, selectedServiceIds)
  const { cartAssignableStaff } = staff
  const [lastCartConflict, setLastCartConflict] = useState<CartConflict | null>(null)

  // Stays undefined until the staff are there, which is what tells "not known yet" from "nobody
  // can".
  const eligibleStaff = useMemo(
    () =>
      cartAssignableStaff &&
      mapEligibleStaff(
        catalogServices.map(({ id }) => id),
        cartAssignableStaff,
      ),
    [catalogServices, cartAssignableStaff],
  )

  /** Null while nobody knows who can do what. */
  function getServiceEligibility(serviceId: string): ServiceEligibility | null {
    if (!eligibleStaff) return null
    const hasCartConflict = findCartConflict(selectedServiceIds, serviceId, serviceCartCatalog) !== null
    return evaluateServiceEligibility({
      serviceId,
      selectedServiceIds,
      eligibleStaffByServiceId: eligibleStaff,
      hasCartConflict,
    })
  }

  /** Puts the service into the cart or takes it out; tells whether the cart changed. */
  function tryToggleService(id: string): boolean {
    const { addService, removeService } = useAppointmentDraftStore.getState()
    const isSelected = selectedServiceIds.includes(id)
    // Returns before the notice is set, so a press on a full cart leaves an earlier notice
    // standing.
    if (!isSelected && !canAddService(selectedServiceIds.length)) return false
    // Removal skips the check, so a cart that already holds a service and its follow-up can still
    // lose either.
    const conflict = isSelected ? null : findCartConflict(selectedServiceIds, id, serviceCartCatalog)
    // Also clears the notice of an earlier press when this one has no conflict.
    setLastCartConflict(conflict)
    if (conflict) return false
    if (isSelected) {
      removeService(id)
      return true
    }
    const service = resolveCatalogServiceById(id)
    // False if the id can't be resolved; otherwise the store's own answer counts.
    return service !== null && addService(toDraftService(service, serviceCartCatalog))
  }

  return {
    ...catalog,
    ...staff,
    selectedServices,
    selectedServiceIds,
    getServiceEligibility,
    tryToggleService,
    lastCartConflict,
    clearCartConflictNotice: () => setLastCartConflict(null),
    cartHasParentMaintenanceConflict: hasParentMaintenanceConflict(selectedServiceIds, serviceCartCatalog),
    hasNoCommonStaff:
      eligibleStaff !== undefined &&
      selectedServiceIds.length > 0 &&
      getStaffWhoCanPerformAll(selectedServiceIds, eligibleStaff).length === 0,
  }
}

/**
 * Inferred from the hook, so a change to what it returns reaches the components that take a cart.
 */
export type ServiceCart = ReturnType<typeof useAppointmentServiceCart>

/** A follow-up visit, listed under the service that it follows. */
export interface MaintenanceServiceSummary {
  id: string
  name: string
  description?: string | null
  price?: number | null
  duration?: number
  intervalDays?: number | null
  isActive?: boolean
  baseServiceId: string
  createdAt?: string
  updatedAt?: string
}

export interface Service {
  id: string
  name: string
  description?: string | null
  /** Minutes. */
  duration?: number
  /** Rials; 0 is free. */
  price?: number | null
  /** Absent counts as true. */
  isActive?: boolean
  isMaintenanceService?: boolean
  baseServiceId?: string | null
  /** Days after which the customer is due again. */
  intervalDays?: number | null
  maintenanceServices?: MaintenanceServiceSummary[]
  /** `label` in lists, `name` on a single service: read it with `getCategoryName`. */
  category?: { id: string; label?: string | null; name?: string | null } | null
  categoryId?: string | null
  sourceCatalogItemId?: string | null
  schedulingRequiredResources?: { resourceTypeId: string; units?: number }[]
  schedulingRequiredStaffSkillIds?: string[]
  createdAt?: string
  updatedAt?: string
}

/** What can be said of a service when it is created or changed. */
export type ServiceFields = Partial<
  Pick<Service, 'name' | 'description' | 'duration' | 'price' | 'isActive' | 'categoryId' | 'intervalDays'>
>

export interface ServiceCatalogItem {
  id: string
  name: string
  suggestedDurationMinutes?: number | null
  sortOrder: number
}

export interface ServiceCatalogCategory {
  id: string
  name: string
  sortOrder: number
  items: ServiceCatalogItem[]
}

export interface ServiceCatalog {
  categories: ServiceCatalogCategory[]
}

/** A follow-up that one customer may need. */
export interface MaintenanceSuggestion {
  /** The follow-up itself. */
  serviceId: string
  /** The service that it follows. */
  baseServiceId: string
  maintenanceServiceName: string
  parentServiceName: string
  intervalDays: number
  daysSinceBaseline: number
  /** The visit from which the days are counted. */
  timerBaselineDate?: string | null
  isDue: boolean
  hasFutureMaintenanceAppointment: boolean
  prefill?: { customerId: string; serviceIds: string[] } | null
}

/** A customer whose follow-up has fallen due. */
export interface MaintenanceDueRow {
  customerId: string
  customerName: string
  customerPhone?: string | null
  serviceId: string
  maintenanceServiceName: string
  daysOverdue: number
  hasFutureMaintenanceAppointment: boolean
}

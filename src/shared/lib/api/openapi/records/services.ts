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
  category?: { id: string; name: string } | null
  categoryId?: string | null
  sourceCatalogItemId?: string | null
  schedulingRequiredResources?: { resourceTypeId: string; units?: number }[]
  schedulingRequiredStaffSkillIds?: string[]
  createdAt?: string
  updatedAt?: string
}

export interface ServiceCatalogItem {
  id: string
  name: string
  suggestedDurationMinutes: number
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

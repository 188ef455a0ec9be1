import type { Gender } from '../enumerations'

export interface Customer {
  id: string
  name: string
  phone?: string | null
  email?: string | null
  gender?: Gender | null
  /** UTC midnight of the birth date. */
  birthdate?: string | null
  notes?: string | null
  isVip: boolean
  visitCount?: number
  lastVisitDate?: string | null
  createdAt: string
  stats?: { totalAppointments: number; completedVisits: number; upcoming: number }
}

export type CustomerChanges = Partial<
  Pick<Customer, 'name' | 'phone' | 'email' | 'gender' | 'birthdate' | 'notes' | 'isVip'>
>

export type CreateCustomerRequest = CustomerChanges & { name: string; phone: string }

export interface ImportContact {
  phone: string
  name?: string
}

/** A dry run only counts; a real one is carried out once, however often its key arrives. */
export type ImportRun<DryRun = 'true'> = { dryRun: DryRun } | { idempotencyKey: string }

export type ImportContactsRequest = ImportRun<true> & { contacts: ImportContact[] }

/** After a dry run, `created` is how many would be. */
export interface CustomerImportSummary {
  created: number
  /** Duplicates. */
  skipped: number
  failed: number
  errors: { row?: number | string; phone?: string; message: string }[]
}

/** A list of customers that the business has saved under a name. */
export interface CustomerSavedSegment {
  id: string
  name: string
  description?: string
}

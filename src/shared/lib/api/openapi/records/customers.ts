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

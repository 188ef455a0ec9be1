import type { BookingColorSchema, BusinessAccess } from '../enumerations'

/** A business in the list of those that the user may work in. */
export interface BusinessSummary {
  id: string
  name: string
  slug: string | null
  access: BusinessAccess
  isOwner: boolean
}

export interface BusinessSettings {
  id: string
  name: string
  slug: string | null
  description: string
  phone: string
  address: string
  latitude: number | null
  longitude: number | null
  logoImage: string | null
  coverImage: string | null
  galleryImages?: string[]
  colorSchema?: BookingColorSchema
  /** Automatic messages are held back between the two times of day ("HH:mm"). */
  smsSilenceWindowEnabled: boolean
  smsSilenceWindowStart: string
  smsSilenceWindowEnd: string
}

/** What is named replaces the stored value, null clears it; the gallery is always sent whole. */
export type BusinessSettingsPatch = Partial<Omit<BusinessSettings, 'id' | 'slug'>>

/** What archiving would affect. */
export interface BusinessArchivePrecheck {
  upcomingAppointments?: number
}

export interface ArchiveBusinessRequest {
  cancelFutureAppointments: boolean
  reason: string
}

export interface BusinessArchiveResult {
  deletedAt: string
  cancelledAppointments: number
}

/** A future visit that stands in the way of archiving, as the refusal lists it. */
export interface ArchiveBlockingAppointment {
  id: string
  customer?: { name?: string | null } | null
  scheduledDate: string
  services?: { name: string }[]
}

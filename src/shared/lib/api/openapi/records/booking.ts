/** A business's public booking page. */
export interface BookingSettings {
  /** The page can be seen by customers. */
  isActive: boolean
  /** The first word of the page's address. */
  slug: string | null
  profile?: {
    title?: string | null
    about?: string | null
    logo?: string | null
    cover?: string | null
    gallery?: string[]
  }
  /** How long before a visit it can be booked, at least and at most, in milliseconds. */
  rules?: { allowSelectStaff?: boolean; allowSelectLocation?: boolean; minAdvance?: number; maxAdvance?: number }
}

export type BookingRules = Required<NonNullable<BookingSettings['rules']>>

/** What a write sends: fields to change, the rules' among them at the top. */
export type BookingSettingsPatch = Partial<Omit<BookingSettings, 'rules'> & BookingRules>

export interface UploadedImage {
  url: string
}

import type { Page } from '@playwright/test'
import type { Salon } from '../support/journey'

/**
 * A stored record that two people change, each another field of it. The three changes never touch the same field, and
 * all of them must be stored in the end.
 */
export interface SharedRecord {
  title: string
  /** Opens the page on which the record is changed, by its address or by the app's own links. */
  open: (page: Page) => Promise<void>
  /** Goes to another page and comes back, without a reload. The line may be down. */
  leaveAndReturn: (page: Page) => Promise<void>
  /** Changes one field, and saves it where there is a button for that. */
  changeFirst: (page: Page) => Promise<void>
  /** Changes another one, just so. */
  changeSecond: (page: Page) => Promise<void>
  /** A colleague changes a third, on her own phone. */
  colleagueChanges: (salon: Salon) => Promise<unknown>
  /** The three fields as the service holds them. */
  readStored: (salon: Salon) => Promise<unknown>
  /** What it holds once all three changes are stored. */
  expected: unknown
  /** Opens the page anew if need be, and holds what it shows against the three changes. */
  expectShown: (page: Page) => Promise<void>
}

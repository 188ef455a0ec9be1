import type { Salon, StoredCustomer, StoredVisit } from './salon'

/** What one area tells with `salon.tell` and others hear, without either knowing the other. All of it is stored already. */
export interface Events {
  visitBooked: { visit: StoredVisit }
  /** Confirmed, completed, cancelled and so on: `visit.status` says which. */
  visitStatusChanged: { visit: StoredVisit; before: StoredVisit }
  /** `visits` are the ones she had. */
  customerRemoved: { customer: StoredCustomer; visits: readonly StoredVisit[] }
  /** The one that is told beforehand: a listener that throws a `Refusal` keeps the business from being archived. */
  businessArchiving: { businessId: string }
  smsCreditAdded: { businessId: string }
}

export type Listeners = { [Name in keyof Events]?: (salon: Salon, event: Events[Name]) => void }

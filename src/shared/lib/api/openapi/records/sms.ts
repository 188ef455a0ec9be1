export interface SmsBalance {
  availableCredits?: number
  /** Messages that wait for credit. */
  inQueueSms?: number
}

export interface SmsPackage {
  id: string
  name: string
  /** The credits that it adds. */
  smsCount: number
  /** Rials. */
  price: number
  description?: string
  isActive: boolean
  /** Smaller first. */
  displayOrder: number
}

export interface SmsBalance {
  availableCredits?: number
  /** Messages that wait for credit. */
  inQueueSms?: number
}

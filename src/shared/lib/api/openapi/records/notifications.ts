import type { NotificationType, SmsEventState } from '../enumerations'

export interface Notification {
  id: string
  type: NotificationType
  title: string
  message: string
  createdAt: string
  isRead: boolean
  businessId?: string | null
  metadata?: { appointmentId?: string; campaignId?: string; businessId?: string } | null
}

/** A kind of SMS that a business sends by itself. */
export interface SmsEvent {
  key: string
  name: string
  description: string
  status: SmsEventState
  /** A line break is written as a backslash and an `n`. */
  template: string
  params?: string[]
}

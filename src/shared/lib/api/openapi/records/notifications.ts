import type { NotificationType } from '../enumerations'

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

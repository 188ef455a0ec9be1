/*
 * Picks the icon for a notification by its type.
 */
import { Info, type LucideIcon, MessageSquareText, UserRoundCheck, UserRoundPlus, UserRoundX } from 'lucide-react'
import type { NotificationType } from '@/shared/lib/api/openapi/enumerations'

const ICONS: Partial<Record<NotificationType, LucideIcon>> = {
  PERSONNEL_INVITE: UserRoundPlus,
  PERSONNEL_ACCEPTED: UserRoundCheck,
  PERSONNEL_REJECTED: UserRoundX,
  SMS_CAMPAIGN_REVIEW: MessageSquareText,
}

/**
 * A type without an entry above, such as `OTHER`, gets the general information icon.
 */
export const getNotificationIcon = (type: NotificationType): LucideIcon => ICONS[type] ?? Info

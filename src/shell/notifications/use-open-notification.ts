import { useState } from 'react'
import { useMatch, useNavigate } from 'react-router'
import { useWorkspaceStore } from '@/session/workspace.store'
import { useStay } from '@/session/writes/use-write'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { useMarkNotifications } from './header-notifications.query'
import { openNotificationDeepLink } from './notification-links'

/** A mark that takes longer than this goes on by itself: nobody waits for it on a slow line. */
const MARK_PATIENCE_MS = 1000

/** Marks a notification as read and leads to what it is about, or else to the list of all. */
export function useOpenNotification(onOpened?: () => void) {
  const { markOne } = useMarkNotifications()
  const [openingId, setOpeningId] = useState<string>()
  const businessId = useWorkspaceStore((store) => store.currentBusinessId)
  const isOnList = useMatch('/notifications') !== null
  const navigate = useNavigate()
  const beginStay = useStay()

  async function open(notification: Notification) {
    if (openingId) return
    if (!notification.isRead) {
      const hasStayed = beginStay()
      setOpeningId(notification.id)
      await new Promise((resolve) => {
        markOne.mutateAsync(notification.id).then(resolve, resolve)
        setTimeout(resolve, MARK_PATIENCE_MS)
      })
      setOpeningId(undefined)
      if (!hasStayed()) return
    }
    if (!openNotificationDeepLink(notification, navigate, businessId)) {
      const appointmentId = notification.metadata?.appointmentId
      if (appointmentId) navigate(`/appointments/${appointmentId}`)
      else if (!isOnList) navigate('/notifications')
    }
    onOpened?.()
  }

  return { open, openingId }
}

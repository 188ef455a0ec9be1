import { useState } from 'react'
import { useMatch, useNavigate } from 'react-router'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { useStay } from '@/session/writes/use-write'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'
import { useMarkNotifications } from './header-notifications.query'
import { isAboutLostBusiness, openNotificationDeepLink } from './notification-links'

/** A mark that takes longer than this goes on by itself: nobody waits for it on a slow line. */
const MARK_PATIENCE_MS = 1000

/** Marks a notification as read and leads to what it is about, or else to the list of all. */
export function useOpenNotification(onOpened?: () => void) {
  const { markOne } = useMarkNotifications()
  const [openingId, setOpeningId] = useState<string>()
  const { currentBusinessId, businessList } = useWorkspace()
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
    if (isAboutLostBusiness(notification, businessList)) return toast.info(i18n.t('common:permissionDenied.message'))
    if (!openNotificationDeepLink(notification, navigate, currentBusinessId)) {
      const appointmentId = notification.metadata?.appointmentId
      if (appointmentId) navigate(`/appointments/${appointmentId}`)
      else if (!isOnList) navigate('/notifications')
    }
    onOpened?.()
  }

  return { open, openingId }
}

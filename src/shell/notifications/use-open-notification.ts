import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { useMatch, useNavigate } from 'react-router'
import { businessesQuery } from '@/session/shared-queries'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { useStay } from '@/session/writes/use-write'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'
import { useMarkNotifications } from './header-notifications.query'
import { getLinkedBusinessId, isAboutLostBusiness, openNotificationDeepLink } from './notification-links'

/** What takes longer than this goes on by itself: nobody waits for it on a slow line. */
const PATIENCE_MS = 1000

/** Marks a notification as read and leads to what it is about, or else to the list of all. */
export function useOpenNotification(onOpened?: () => void) {
  const { markOne } = useMarkNotifications()
  const [openingId, setOpeningId] = useState<string>()
  const cache = useQueryClient()
  const { currentBusinessId, refreshWorkspace } = useWorkspace()
  const isOnList = useMatch('/notifications') !== null
  const navigate = useNavigate()
  const beginStay = useStay()

  async function open(notification: Notification) {
    if (openingId) return
    const businessId = getLinkedBusinessId(notification)
    const preparations = [
      ...(notification.isRead ? [] : [markOne.mutateAsync(notification.id)]),
      // She may have left that one since the list of hers was read.
      ...(businessId && businessId !== currentBusinessId ? [refreshWorkspace()] : []),
    ]
    if (preparations.length > 0) {
      const hasStayed = beginStay()
      setOpeningId(notification.id)
      await Promise.race([Promise.allSettled(preparations), new Promise((resolve) => setTimeout(resolve, PATIENCE_MS))])
      setOpeningId(undefined)
      if (!hasStayed()) return
    }
    const own = cache.getQueryData(businessesQuery.queryKey) ?? []
    if (isAboutLostBusiness(notification, own)) {
      toast.info(i18n.t('common:permissionDenied.message'))
      return
    }
    if (!openNotificationDeepLink(notification, navigate, currentBusinessId)) {
      const appointmentId = notification.metadata?.appointmentId
      if (appointmentId) navigate(`/appointments/${appointmentId}`)
      else if (!isOnList) navigate('/notifications')
    }
    onOpened?.()
  }

  return { open, openingId }
}

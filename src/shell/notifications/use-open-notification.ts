import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { businessesQuery } from '@/session/shared-queries'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { useWorkspaceStore } from '@/session/workspace.store'
import { useStay } from '@/session/writes/use-write'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'
import { useMarkNotifications } from './header-notifications.query'
import { getNotificationTarget, isAboutLostBusiness } from './notification-links'

/** What takes longer than this goes on by itself: nobody waits for it on a slow line. */
const PATIENCE_MS = 1000

/** Marks a notification as read and leads to what it is about, or else to the list of all. */
export function useOpenNotification(onOpened?: () => void) {
  const { markOne } = useMarkNotifications()
  const [openingId, setOpeningId] = useState<string>()
  const cache = useQueryClient()
  const { currentBusinessId, refreshWorkspace } = useWorkspace()
  const { pathname } = useLocation()
  const navigate = useNavigate()
  const beginStay = useStay()

  async function open(notification: Notification) {
    if (openingId) return
    const { path, businessId } = getNotificationTarget(notification)
    const otherBusinessId = businessId === currentBusinessId ? null : businessId
    const preparations = [
      ...(notification.isRead ? [] : [markOne.mutateAsync(notification.id)]),
      // She may have left that one since the list of hers was read.
      ...(otherBusinessId ? [refreshWorkspace()] : []),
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
    if (otherBusinessId) {
      useWorkspaceStore.getState().selectBusinessId(otherBusinessId)
      // Hardly a page on a phone names its business.
      const name = own.find(({ id }) => id === otherBusinessId)?.name
      if (name) toast.info(i18n.t('dashboard:hero.contextSubtitleWithBusiness', { name }))
    }
    if (path !== pathname) navigate(path)
    onOpened?.()
  }

  return { open, openingId }
}

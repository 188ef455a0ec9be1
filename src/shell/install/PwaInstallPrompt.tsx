import { useEffect, useState } from 'react'
import { useAuth } from '@/session/account/AuthContext'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { useVersionNews } from '../changelog/seen-version'
import { useLateModule } from '../page/late-module'
import { useIsQuietMoment } from '../page/quiet-moment'
import {
  type BeforeInstallPromptEvent,
  isDesktopBrowser,
  isPwaInstallAvailable,
  isPwaPromptDismissedRecently,
  isRunningStandalone,
  markPwaPromptDismissed,
  onPwaInstallPromptRequest,
} from './pwa-install'

const DELAY_MS = 1500
const loadSheet = () => import('./PwaInstallSheet')

/** Turns true a moment after sign-in, for who may want to install the app. */
function useInvitation() {
  const { isAuthenticated } = useAuth()
  const [isInvited, setIsInvited] = useState(false)
  useEffect(() => {
    if (!isAuthenticated || isRunningStandalone() || isDesktopBrowser() || isPwaPromptDismissedRecently()) return
    const timer = setTimeout(() => setIsInvited(true), DELAY_MS)
    return () => {
      clearTimeout(timer)
      setIsInvited(false)
    }
  }, [isAuthenticated])
  return [isInvited, () => setIsInvited(false)] as const
}

/** The browser's installer, kept from opening by itself. */
function useInstallEvent() {
  const [event, setEvent] = useState<BeforeInstallPromptEvent | null>(null)
  useEffect(() => {
    const keep = (offered: BeforeInstallPromptEvent) => {
      offered.preventDefault()
      setEvent(offered)
    }
    window.addEventListener('beforeinstallprompt', keep)
    return () => window.removeEventListener('beforeinstallprompt', keep)
  }, [])
  return [event, () => setEvent(null)] as const
}

function InstallPrompt() {
  const [installEvent, forgetInstallEvent] = useInstallEvent()
  const [isOpen, setIsOpen] = useState(false)
  const late = useLateModule(loadSheet, { isWanted: isOpen, onFailure: () => setIsOpen(false) })
  useEffect(() => onPwaInstallPromptRequest(() => setIsOpen(true)), [])

  const [isInvited, takeInvitation] = useInvitation()
  const hasBusiness = useWorkspace().status === 'resolved'
  const isQuiet = useIsQuietMoment()
  const { isTold } = useVersionNews()
  // The news of a version come first, and so do a new account and its business; the sheet's code before the sheet.
  if (isInvited && hasBusiness && isQuiet && late && isTold) {
    takeInvitation()
    // Meanwhile the user may have opened the sheet from the strip, and put it off.
    if (!isPwaPromptDismissedRecently()) setIsOpen(true)
  }

  const dismiss = () => {
    markPwaPromptDismissed()
    setIsOpen(false)
  }
  return (
    late && (
      <late.PwaInstallSheet
        isOpen={isOpen}
        onDismiss={dismiss}
        installEvent={installEvent}
        onInstallEventUsed={forgetInstallEvent}
      />
    )
  )
}

/** Invites people to put the app on their phone's home screen. */
export function PwaInstallPrompt() {
  return isPwaInstallAvailable() && <InstallPrompt />
}

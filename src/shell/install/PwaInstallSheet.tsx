/*
 * Shows the invitation to install in a drawer, in one of two forms that installEvent decides: with
 * an event there is a button for the browser's installer, without one the steps for the device
 * appear in the content. Closing the drawer, the second button and an accepted install all end in
 * onDismiss. A used event is reported to the parent, which drops it, and so the sheet changes from
 * the button to the steps.
 */
import { Download, Smartphone, X } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { appConfig } from '@/shared/app-config'
import { Button } from '@/ui/Button'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { PwaInstallSteps } from './PwaInstallSteps'
import { type BeforeInstallPromptEvent, detectInstallDevice } from './pwa-install'

/**
 * Each entry is the end of a text key: 'faster' reads benefits.faster.
 */
const PWA_BENEFITS = ['faster', 'fullscreen'] as const

interface PwaInstallSheetProps {
  isOpen: boolean
  onDismiss: () => void
  /** The browser's installer, while it has one to offer. */
  installEvent: BeforeInstallPromptEvent | null
  /**
   * The parent has to let go of the event here, since the button shows for as long as installEvent
   * is set.
   */
  onInstallEventUsed: () => void
}

export function PwaInstallSheet({ isOpen, onDismiss, installEvent, onInstallEventUsed }: PwaInstallSheetProps) {
  const { t } = useTranslation('pwa')
  // Disables the button from the press until the answer, so one event isn't prompted twice.
  const [isInstalling, setIsInstalling] = useState(false)

  // The prompt opens the browser's dialog, and userChoice settles when the user has answered.
  // 'accepted' closes the sheet; 'dismissed' leaves it open, now with the manual steps.
  const install = async (event: BeforeInstallPromptEvent) => {
    setIsInstalling(true)
    try {
      await event.prompt()
      const { outcome } = await event.userChoice
      if (outcome === 'accepted') onDismiss()
    } catch {
      // The steps take the button's place.
    } finally {
      // Runs after a failure and a refusal too: an event serves for one prompt, and if kept it
      // would leave a button that can't open the installer again.
      onInstallEventUsed()
      setIsInstalling(false)
    }
  }

  return (
    <ResponsiveDrawer
      open={isOpen}
      onOpenChange={(open) => {
        // Opening is up to the parent through isOpen, so only the closing is passed on.
        if (!open) onDismiss()
      }}
      title={t('promptTitle')}
      description={t('promptDescription')}
      footer={
        <>
          {installEvent && (
            <Button disabled={isInstalling} onClick={() => void install(installEvent)}>
              <Download aria-hidden />
              {t('installButton')}
            </Button>
          )}
          <Button variant="outline" onClick={onDismiss}>
            <X aria-hidden />
            {t('dismissButton')}
          </Button>
        </>
      }
    >
      <div className="flex flex-col gap-4">
        <span className="mx-auto flex size-14 items-center justify-center rounded-card bg-accent-tint text-accent">
          <Smartphone aria-hidden className="size-7" strokeWidth={1.75} />
        </span>
        <AppCard />
        <ul className="grid grid-cols-2 gap-2">
          {PWA_BENEFITS.map((benefit) => (
            <li key={benefit} className="flex h-11 items-center gap-2 rounded-control bg-sunken px-3 text-caption">
              <span aria-hidden className="size-1.5 shrink-0 rounded-full bg-accent" />
              {t(`benefits.${benefit}`)}
            </li>
          ))}
        </ul>
        {!installEvent && <PwaInstallSteps device={detectInstallDevice()} />}
      </div>
    </ResponsiveDrawer>
  )
}

/**
 * For show only: the download icon has no handler and is hidden from screen readers.
 */
function AppCard() {
  const { t } = useTranslation('pwa')
  return (
    <div className="flex items-center gap-3 rounded-card border border-line p-card">
      <span
        aria-hidden
        className="flex size-10 shrink-0 items-center justify-center rounded-control bg-accent font-bold text-title-3 text-white"
      >
        {t('brandInitial')}
      </span>
      <div className="min-w-0 flex-1">
        <p className="truncate font-semibold text-body-2">{appConfig.app.name}</p>
        <p dir="ltr" className="truncate text-end font-latin text-caption text-ink-3">
          {t('appDomain')}
        </p>
      </div>
      <Download aria-hidden className="size-5 shrink-0 text-ink-3" strokeWidth={1.75} />
    </div>
  )
}

import { Image, ImagePlus } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Spinner } from '@/ui/Spinner'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'

export function ImageNotice({ children }: { children: ReactNode }) {
  return (
    <p role="alert" className="text-caption text-danger">
      {children}
    </p>
  )
}

export function NoImage({ title, hint }: { title: string; hint: string }) {
  return (
    <div className="flex h-full flex-col items-center justify-center rounded-control bg-canvas p-4 text-center">
      <span className="mb-2 grid size-10 shrink-0 place-items-center rounded-full bg-disabled-fill text-ink-3">
        <Image aria-hidden strokeWidth={1.75} className="size-5" />
      </span>
      <p className="font-semibold text-body-2 text-ink">{title}</p>
      <p className="text-caption text-ink-3">{hint}</p>
    </div>
  )
}

interface ChooseImageButtonProps {
  isBusy: boolean
  disabled: boolean
  onClick: () => void
  children: ReactNode
}

export function ChooseImageButton({ isBusy, children, ...button }: ChooseImageButtonProps) {
  return (
    <Button {...button} variant="outline" size="sm" aria-busy={isBusy}>
      {isBusy ? <Spinner /> : <ImagePlus aria-hidden />}
      {children}
    </Button>
  )
}

interface RemoveImageSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  label: string
  removal: { isPending: boolean; isRunning: boolean }
  onConfirm: () => void
  /** The image itself. */
  children: ReactNode
}

export function RemoveImageSheet({ label, removal, ...sheet }: RemoveImageSheetProps) {
  const { t } = useTranslation('common', { keyPrefix: 'removeConfirm' })
  return (
    <ConfirmSheet
      {...sheet}
      title={t('title', { label })}
      confirmLabel={t('confirm')}
      busyLabel={t('submitting')}
      isBusy={removal.isRunning}
      confirmDisabled={removal.isPending}
    />
  )
}

/*
 * Parts shared by the cover and gallery sections: the notice, the empty state, the button that
 * opens the file dialog and the sheet that confirms a removal. They hold no state of their own;
 * what is busy, open or asked about comes in through props from the picker, the writes and the
 * sheet subject.
 */
import { Image, ImagePlus } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import type { PendingWrite } from '@/ui/press/pending-write'
import { Spinner } from '@/ui/Spinner'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import type { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import type { useImageCropPicker } from '../images/use-image-crop-picker'

/**
 * As an alert it is announced by screen readers when it appears, so callers render it only while
 * there is something to tell.
 */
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
  /**
   * Derived from the hook's return type, so a change there shows up here as a type error.
   */
  picker: Pick<ReturnType<typeof useImageCropPicker>, 'openPicker' | 'isActive' | 'isPreparing'>
  isUploading: boolean
  disabled?: boolean
  children: ReactNode
}

export function ChooseImageButton({ picker, isUploading, disabled, children }: ChooseImageButtonProps) {
  // Busy and disabled are separate. While the crop sheet waits for the user the picker is active
  // but not preparing, so the button is off without a spinner. During an upload it spins, but is
  // off only if the caller passes `disabled`, as the gallery does and the cover does not.
  const isBusy = isUploading || picker.isPreparing
  return (
    <Button
      variant="outline"
      size="sm"
      aria-busy={isBusy}
      disabled={disabled || picker.isActive}
      onClick={picker.openPicker}
    >
      {isBusy ? <Spinner /> : <ImagePlus aria-hidden />}
      {children}
    </Button>
  )
}

interface RemoveImageSheetProps {
  /** The image's address. */
  asked: ReturnType<typeof useSheetSubject<string>>
  label: string
  removal: PendingWrite
  onConfirm: () => void
  /** Class names of the image. */
  className: string
}

export function RemoveImageSheet({ asked, label, removal, onConfirm, className }: RemoveImageSheetProps) {
  const { t } = useTranslation('common', { keyPrefix: 'removeConfirm' })
  const url = asked.subject
  // Tests the subject and not `isOpen`: a closed sheet that still has a subject stays mounted with
  // its image, so it can close without going blank.
  if (url === null) return null
  return (
    <ConfirmSheet
      open={asked.isOpen}
      onOpenChange={asked.setIsOpen}
      title={t('title', { label })}
      confirmLabel={t('confirm')}
      busyLabel={t('submitting')}
      write={removal}
      locksWhileRunning
      onConfirm={onConfirm}
    >
      <img src={url} alt="" className={className} />
    </ConfirmSheet>
  )
}

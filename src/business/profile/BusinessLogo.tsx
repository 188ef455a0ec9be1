/*
 * Shows the business logo and hands a newly chosen image to onLogoFile. The visible button passes
 * its click on to a hidden file input, and the choice comes back through that input's change
 * event. No upload state is kept here: isUploadingLogo and logoWrite come from the parent. Without
 * canEdit the button and the input are disabled, and the badge and the hint are left out.
 */
import { Camera, Store } from 'lucide-react'
import { type ChangeEvent, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { ActionsUnlessWaiting } from '@/ui/press/ActionsUnlessWaiting'
import type { PendingWrite } from '@/ui/press/pending-write'
import { Spinner } from '@/ui/Spinner'

export interface BusinessLogoProps {
  logoImage: string | null
  canEdit: boolean
  isUploadingLogo: boolean
  logoWrite: PendingWrite
  onLogoFile: (file: File) => void
}

export function BusinessLogo({ logoImage, canEdit, isUploadingLogo, logoWrite, onLogoFile }: BusinessLogoProps) {
  const { t } = useTranslation('business', { keyPrefix: 'profilePage' })
  const picker = useRef<HTMLInputElement>(null)

  const choose = ({ target }: ChangeEvent<HTMLInputElement>) => {
    // Taken before the reset below, because clearing the value also empties the input's file list.
    const file = target.files?.[0]
    // Else the same file could not be chosen a second time.
    target.value = ''
    // With an empty choice there is no first file, and the parent hears nothing.
    if (file) onLogoFile(file)
  }

  // The spinner has one place at a time: without a logo it replaces the shop icon, with one it
  // replaces the camera in the badge.
  return (
    <div className="flex shrink-0 items-center gap-4 md:w-24 md:flex-col md:items-start md:gap-3">
      <input ref={picker} type="file" accept="image/*" hidden disabled={!canEdit} onChange={choose} />
      <button
        type="button"
        aria-label={t('logoLabel')}
        aria-busy={isUploadingLogo}
        disabled={!canEdit}
        onClick={() => picker.current?.click()}
        className="relative grid size-24 shrink-0 place-items-center rounded-card bg-sunken text-ink-3 transition-[scale] duration-80 focus-ring enabled:active:scale-[0.98] [&>svg]:size-8 [&_svg]:stroke-[1.75]"
      >
        {logoImage && <img src={logoImage} alt="" className="size-24 rounded-card border border-line object-cover" />}
        {!logoImage && (isUploadingLogo ? <Spinner /> : <Store aria-hidden />)}
        {canEdit && (
          <span className="absolute -end-1.5 -bottom-1.5 grid size-8 place-items-center rounded-full border-2 border-surface bg-accent text-white *:size-4">
            {logoImage && isUploadingLogo ? <Spinner /> : <Camera aria-hidden />}
          </span>
        )}
      </button>
      {canEdit && (
        <div className="flex min-w-0 flex-1 gap-2 md:grid">
          <ActionsUnlessWaiting write={logoWrite} size="sm">
            <p className="text-caption text-ink-3">{t('logoHint')}</p>
          </ActionsUnlessWaiting>
        </div>
      )}
    </div>
  )
}

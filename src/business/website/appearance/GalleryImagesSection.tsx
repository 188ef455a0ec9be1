/*
 * Shows the gallery, adds photos and removes them one at a time. What is drawn is the stored list
 * with the changes under way applied to it, and that list, together with the files still
 * uploading, decides how many more may be chosen. New photos go from the picker, which turns away
 * too large a selection before cropping, to the upload. A removal goes from a photo's button
 * through the confirm sheet and is sent as a change, not as a whole new list.
 */
import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useRecordWrite } from '@/session/writes/record-write'
import { useChangesUnderWay } from '@/session/writes/under-way'
import { toPersianDigits } from '@/shared/digits'
import { Button } from '@/ui/Button'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionsUnlessWaiting } from '@/ui/press/ActionsUnlessWaiting'
import { Section } from '@/ui/Section'
import { Spinner } from '@/ui/Spinner'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import {
  applyGalleryChange,
  changeGalleryMutation,
  type GalleryChange,
  uploadGalleryMutation,
} from '../../record/business-settings.mutations'
import { tellSaveFailure, useImageSave } from '../../record/saving'
import { useImageCropPicker } from '../images/use-image-crop-picker'
import { ChooseImageButton, ImageNotice, NoImage, RemoveImageSheet } from './image-parts'

const MAX_GALLERY_IMAGES = 20
/**
 * For the texts only; the arithmetic below uses the number.
 */
const max = toPersianDigits(MAX_GALLERY_IMAGES)

/**
 * Square like the aspect of the `gallery` profile, so a photo cropped there is not trimmed again.
 * The width is left out because the grid and the confirm sheet each add their own.
 */
const PHOTO = 'aspect-square rounded-control bg-sunken object-cover outline outline-black/8 -outline-offset-1'

export function GalleryImagesSection({ stored, canEdit }: { stored: string[]; canEdit: boolean }) {
  const { t } = useTranslation(['booking', 'imageUpload'])
  const businessId = useBusinessId()
  const change = changeGalleryMutation(businessId)
  const addition = uploadGalleryMutation(businessId)
  const upload = useImageSave(addition, { mutationKey: change.mutationKey })
  const asked = useSheetSubject<string>()
  // The change is fixed here from the photo that the sheet is asking about, which is why `send`
  // below is given no address. The subject therefore has to be set before the removal is
  // confirmed.
  const removal = useRecordWrite(change, { remove: asked.subject ?? '' }, { open: asked.isOpen })
  const underWay = useChangesUnderWay<GalleryChange>(change.mutationKey)
  // Starts from the stored list and applies each pending change to the outcome of the one before,
  // so their order counts. With nothing under way it is the stored list itself.
  const galleryImages = underWay.reduce(applyGalleryChange, stored)

  // Each upload carries an array of files, so the arrays are flattened to count photos and not
  // uploads: one upload of 3 and one of 2 make 5.
  const awaited = useChangesUnderWay<File[]>(addition.mutationKey).flat()
  // Files on their way already take up places, else a second selection could go past the limit.
  // With 15 photos shown and 3 uploading, 20 - 15 - 3 leaves room for 2. At zero or below the add
  // button is not drawn.
  const room = MAX_GALLERY_IMAGES - galleryImages.length - awaited.length
  // Kept apart from the picker's own error, because the picker sets none when `onBeforeStart`
  // turns a selection away.
  const [limitNotice, setLimitNotice] = useState<string | null>(null)
  const picker = useImageCropPicker({
    profile: 'gallery',
    multiple: true,
    disabled: !canEdit || upload.isUploading,
    onApproved: upload.save,
    // Called before any file is read, and takes the selection whole or not at all. With room for
    // 2, choosing 3 files sets the notice and drops all three, while choosing 2 clears an earlier
    // notice and goes on to cropping. The text names the remaining count while there is room, and
    // the limit once there is none.
    onBeforeStart: (files) => {
      const tooMany =
        room > 0
          ? t('appearance.galleryRemaining', { count: toPersianDigits(room) })
          : t('appearance.galleryLimitReached', { max })
      setLimitNotice(files.length > room ? tooMany : null)
      return files.length <= room
    },
  })
  // The limit notice goes first. A selection that fits resets it to null, so a failure of that
  // same selection is then shown.
  const notice = limitNotice ?? (picker.error && t(`imageUpload:errors.${picker.error}`))
  // Closing hangs on `onDone` and the message on `onFailed`, so this handler itself does not close
  // the sheet on a failure.
  const remove = () => void removal.send({ onDone: () => asked.setIsOpen(false), onFailed: tellSaveFailure })

  return (
    <LabeledGroup label={t('appearance.galleryGroup')} footer={t('appearance.galleryHint', { max })}>
      <Section className="flex flex-col gap-3">
        {galleryImages.length > 0 ? (
          <Photos urls={galleryImages} onRemove={canEdit ? asked.show : undefined} />
        ) : (
          <NoImage title={t('appearance.galleryEmpty')} hint={t('appearance.galleryEmptyHint')} />
        )}
        {/* Beside the button: above a full gallery it would be out of sight. */}
        {notice && <ImageNotice>{notice}</ImageNotice>}
        <div className="flex gap-2 empty:hidden">
          <ActionsUnlessWaiting write={upload.write} size="sm">
            {upload.isUploading && (
              <p role="status" className="flex items-center gap-2 text-caption text-ink-3 [&_svg]:size-4">
                <Spinner />
                {t('appearance.galleryUploading')}
              </p>
            )}
          </ActionsUnlessWaiting>
        </div>
        <div className="flex items-center justify-between gap-3">
          <p className="text-caption text-ink-3">
            {t('appearance.galleryCount', { current: toPersianDigits(galleryImages.length), max })}
          </p>
          {canEdit && room > 0 && (
            <ChooseImageButton picker={picker} isUploading={upload.isUploading} disabled={upload.isUploading}>
              {t('appearance.addGalleryImage')}
            </ChooseImageButton>
          )}
        </div>
      </Section>
      {picker.fileInput}
      {picker.sheet}
      <RemoveImageSheet
        asked={asked}
        label={t('appearance.galleryImageLabel')}
        removal={removal}
        onConfirm={remove}
        className={`${PHOTO} mx-auto w-48`}
      />
    </LabeledGroup>
  )
}

interface PhotosProps {
  urls: string[]
  /** Missing for a member who may only look. */
  onRemove?: (url: string) => void
}

/**
 * The buttons hand back the address alone; it becomes the subject of the confirm sheet and from
 * there the change to send. The index in the key keeps two entries with an equal address apart for
 * React.
 */
function Photos({ urls, onRemove }: PhotosProps) {
  const { t } = useTranslation('booking', { keyPrefix: 'appearance' })
  return (
    <ul className="grid grid-cols-3 gap-2 md:grid-cols-5">
      {urls.map((url, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same address may stand in the gallery twice
        <li key={`${url} ${index}`} className="relative">
          <img src={url} alt={t('galleryImageLabel')} loading="lazy" className={`${PHOTO} w-full`} />
          {onRemove && (
            <span className="absolute start-1.5 top-1.5 flex rounded-small bg-surface">
              <Button
                variant="destructive"
                size="xs"
                icon
                className="[&_svg]:size-4"
                aria-label={t('removeGalleryImage')}
                onClick={() => onRemove(url)}
              >
                <Trash2 aria-hidden />
              </Button>
            </span>
          )}
        </li>
      ))}
    </ul>
  )
}

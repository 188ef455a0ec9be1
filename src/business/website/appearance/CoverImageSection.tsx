/*
 * Shows the cover image and lets an editor replace or remove it. What is drawn is the stored
 * address with the changes under way laid over it. A chosen file passes through the crop picker to
 * the upload, while a removal passes through the confirm sheet to a patch that sets the field to
 * null.
 */
import { useMutation } from '@tanstack/react-query'
import { Trash2 } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { findFieldWrites, useChangesUnderWay } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import type { BusinessSettingsPatch } from '@/shared/lib/api/openapi/records/business'
import { Button } from '@/ui/Button'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionsUnlessWaiting } from '@/ui/press/ActionsUnlessWaiting'
import { Section } from '@/ui/Section'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { BusyVeil } from '../../record/BusyVeil'
import { updateBusinessMutation, uploadCoverMutation } from '../../record/business-settings.mutations'
import { tellSaveFailure, useImageSave } from '../../record/saving'
import { useImageCropPicker } from '../images/use-image-crop-picker'
import { ChooseImageButton, ImageNotice, NoImage, RemoveImageSheet } from './image-parts'

/**
 * Shared by the image on the page and the one in the confirm sheet. The ratio equals the aspect of
 * the `cover` profile that the picker crops to; if only one of them changed, `object-cover` would
 * trim the uploaded picture again.
 */
const COVER = 'aspect-[2.4] w-full rounded-control bg-sunken object-cover outline outline-black/8 -outline-offset-1'

export function CoverImageSection({ stored, canEdit }: { stored: string | null; canEdit: boolean }) {
  const { t } = useTranslation(['booking', 'imageUpload'])
  const businessId = useBusinessId()
  const change = updateBusinessMutation(businessId)
  // Narrowed to the `coverImage` field, because the business update also carries other fields,
  // such as the colour scheme.
  const upload = useImageSave(uploadCoverMutation(businessId), findFieldWrites(change.mutationKey, 'coverImage'))
  // Holds the address that the sheet shows, not just whether it is open.
  const asked = useSheetSubject<string>()
  const removal = useWrite(useMutation(change))
  const underWay = useChangesUnderWay<BusinessSettingsPatch>(change.mutationKey)
  // Later patches win over earlier ones and over the stored value. With 'a.jpg' stored and `{
  // coverImage: null }` under way the result is null and the empty state is drawn; a patch of
  // another field, such as `{ colorSchema }`, leaves 'a.jpg' standing. With nothing under way the
  // result is `stored`.
  const { coverImage }: BusinessSettingsPatch = Object.assign({ coverImage: stored }, ...underWay)
  const picker = useImageCropPicker({
    profile: 'cover',
    disabled: !canEdit,
    // The picker hands over a list even for a single picture, so the first entry is taken; an
    // empty list uploads nothing.
    onApproved: async ([file]) => file && upload.replace(file),
  })
  // The sheet stays open while the removal is being sent and is closed only after `send` has
  // resolved, so its busy state can be seen. A failure is told through `onFailed`.
  const remove = async () => {
    await removal.send({ coverImage: null }, { onFailed: tellSaveFailure })
    asked.setIsOpen(false)
  }
  const label = t('appearance.coverImageLabel')

  return (
    <LabeledGroup label={t('appearance.coverGroup')} footer={t('appearance.coverHint')}>
      <Section className="flex flex-col gap-3">
        {picker.error && <ImageNotice>{t(`imageUpload:errors.${picker.error}`)}</ImageNotice>}
        <div aria-busy={upload.isUploading} className="relative grid aspect-[2.4] w-full">
          {coverImage ? (
            <img src={coverImage} alt={label} className={COVER} />
          ) : (
            <NoImage title={t('appearance.coverEmpty')} hint={t('appearance.coverEmptyHint')} />
          )}
          {upload.isUploading && <BusyVeil />}
        </div>
        {canEdit && (
          <div className="flex flex-wrap gap-2">
            <ActionsUnlessWaiting write={upload.write} size="sm">
              <ChooseImageButton picker={picker} isUploading={upload.isUploading}>
                {t(coverImage ? 'appearance.changeCover' : 'appearance.addCover')}
              </ChooseImageButton>
              {coverImage && (
                <Button
                  variant="outline"
                  size="sm"
                  disabled={upload.isUploading}
                  onClick={() => asked.show(coverImage)}
                >
                  <Trash2 aria-hidden />
                  {t('appearance.removeCover')}
                </Button>
              )}
            </ActionsUnlessWaiting>
          </div>
        )}
      </Section>
      {picker.fileInput}
      {picker.sheet}
      <RemoveImageSheet asked={asked} label={label} removal={removal} onConfirm={remove} className={COVER} />
    </LabeledGroup>
  )
}

/*
 * Draws the appearance settings as three groups: the colour scheme, the cover and the gallery,
 * each given its stored value and the same permission to edit. The settings reach the groups
 * through the loader's render function, with a skeleton as its placeholder. Gaps are filled on the
 * way: without a stored scheme `GreenGold` is used and a missing gallery becomes an empty list,
 * while a missing cover is passed on as it is.
 */
import { useTranslation } from 'react-i18next'
import { useBookingSettings } from '@/session/salon/BookingSettingsContext'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useAutosave } from '@/session/writes/use-autosave'
import { BookingColorSchema } from '@/shared/lib/api/openapi/enumerations'
import { updateBusinessMutation } from '../../record/business-settings.mutations'
import { LoadedBusinessSettings } from '../../record/LoadedBusinessSettings'
import { tellSaveFailure } from '../../record/saving'
import { BookingPageFrame } from '../page/BookingPage'
import { BookingPageSkeleton } from '../page/BookingPageSkeleton'
import { ColorSchemaPicker } from './ColorSchemaPicker'
import { CoverImageSection } from './CoverImageSection'
import { GalleryImagesSection } from './GalleryImagesSection'

export function AppearanceSettingsPage() {
  const { t } = useTranslation('booking')
  const { canEditSettings: canEdit } = useBookingSettings()
  return (
    <LoadedBusinessSettings
      tourSurface="website-appearance"
      placeholder={<BookingPageSkeleton variant="appearance" />}
      loadError={t('appearance.loadError')}
    >
      {({ colorSchema, coverImage, galleryImages }) => (
        <BookingPageFrame variant="appearance">
          <ColorSchema stored={colorSchema ?? BookingColorSchema.GreenGold} canEdit={canEdit} />
          <CoverImageSection stored={coverImage} canEdit={canEdit} />
          <GalleryImagesSection stored={galleryImages ?? []} canEdit={canEdit} />
        </BookingPageFrame>
      )}
    </LoadedBusinessSettings>
  )
}

/**
 * A component of its own because the autosave hook needs the stored value, which exists only
 * inside the loader's render function, where a hook may not be called. The picker shows `values`
 * and not `stored`, and each choice goes out as a patch of this one field.
 */
function ColorSchema({ stored, canEdit }: { stored: BookingColorSchema; canEdit: boolean }) {
  const { values, savingFields, choose } = useAutosave({
    stored: { colorSchema: stored },
    mutation: updateBusinessMutation(useBusinessId()),
    onFailed: tellSaveFailure,
  })
  return (
    <ColorSchemaPicker
      value={values.colorSchema}
      canEdit={canEdit}
      isSaving={savingFields.colorSchema === true}
      onChange={(colorSchema) => choose({ colorSchema })}
    />
  )
}

import { useTranslation } from 'react-i18next'
import { useBookingSettings } from '@/session/salon/BookingSettingsContext'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import { BookingColorSchema } from '@/shared/lib/api/openapi/enumerations'
import { useWorkspaceMutations } from '../../record/business-settings.mutations'
import { LoadedBusinessSettings } from '../../record/LoadedBusinessSettings'
import { BookingPageFrame } from '../page/BookingPage'
import { BookingPageSkeleton } from '../page/BookingPageSkeleton'
import { ColorSchemaPicker } from './ColorSchemaPicker'
import { CoverImageSection } from './CoverImageSection'
import { GalleryImagesSection } from './GalleryImagesSection'

export function AppearanceSettingsPage() {
  const { t } = useTranslation('booking')
  const { canEditSettings: canEdit } = useBookingSettings()
  const scheme = useWrite(useWorkspaceMutations(useBusinessId()).updateWorkspaceMutation)
  const schemeBeingSaved = scheme.isPending ? scheme.variables?.colorSchema : undefined
  return (
    <LoadedBusinessSettings
      tourSurface="website-appearance"
      placeholder={<BookingPageSkeleton variant="appearance" />}
      loadError={t('appearance.loadError')}
    >
      {({ colorSchema, coverImage, galleryImages }) => (
        <BookingPageFrame variant="appearance">
          <ColorSchemaPicker
            value={schemeBeingSaved ?? colorSchema ?? BookingColorSchema.GreenGold}
            canEdit={canEdit}
            isSaving={scheme.isPending}
            onChange={(chosen) => void scheme.send({ colorSchema: chosen })}
          />
          <CoverImageSection coverImage={coverImage} canEdit={canEdit} />
          <GalleryImagesSection galleryImages={galleryImages ?? []} canEdit={canEdit} />
        </BookingPageFrame>
      )}
    </LoadedBusinessSettings>
  )
}

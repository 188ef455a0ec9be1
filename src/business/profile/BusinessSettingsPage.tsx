/*
 * Puts the business profile page together: a notice for those who may not edit, the form, and the
 * danger zone. LoadedBusinessSettings hands the settings to the function inside it, while the
 * rights and the logo upload are worked out before that and passed down as props.
 */
import { useTranslation } from 'react-i18next'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { findFieldWrites } from '@/session/writes/under-way'
import { BusinessDangerZone } from '../archive/BusinessDangerZone'
import { updateBusinessMutation, uploadLogoMutation } from '../record/business-settings.mutations'
import { LoadedBusinessSettings } from '../record/LoadedBusinessSettings'
import { ReadOnlyNotice } from '../record/ReadOnlyNotice'
import { useImageSave } from '../record/saving'
import { BusinessProfileForm } from './BusinessProfileForm'
import { BusinessSettingsSkeleton, ProfilePageBody } from './BusinessSettingsSkeleton'

export function BusinessSettingsPage() {
  const { t } = useTranslation('business')
  const businessId = useBusinessId()
  // Missing business data counts as not being the owner. This is separate from canEdit, so the
  // danger zone and the form can differ in what they allow.
  const isOwner = useWorkspace().businessMeta?.isOwner === true
  const canEdit = useHasPermission(PERMISSIONS.BUSINESS_SETTINGS_UPDATE)
  // The update mutation is not run here; its key serves to find the writes that concern logoImage,
  // which useImageSave takes along with the upload.
  const { mutationKey } = updateBusinessMutation(businessId)
  const logo = useImageSave(uploadLogoMutation(businessId), findFieldWrites(mutationKey, 'logoImage'))

  return (
    <LoadedBusinessSettings
      tourSurface="business-profile"
      placeholder={<BusinessSettingsSkeleton />}
      loadError={t('profilePage.loadError')}
    >
      {(settings) => (
        <ProfilePageBody>
          {!canEdit && <ReadOnlyNotice message={t('profilePage.readOnlyBanner')} />}
          <BusinessProfileForm
            settings={settings}
            canEdit={canEdit}
            isUploadingLogo={logo.isUploading}
            logoWrite={logo.write}
            onLogoFile={logo.replace}
          />
          <BusinessDangerZone businessId={businessId} businessName={settings.name} isOwner={isOwner} />
        </ProfilePageBody>
      )}
    </LoadedBusinessSettings>
  )
}

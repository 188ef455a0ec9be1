/*
 * Lays out the business profile as an identity and a contact section under one autosave provider.
 * The settings enter at the provider, and the text fields and the map pin take their values from
 * its context, so the sections pass down only names, texts and the right to edit. The logo goes
 * another way: its image, upload state and file handler travel as props and do not touch the
 * autosave.
 */
import { useTranslation } from 'react-i18next'
import type { BusinessSettings } from '@/shared/lib/api/openapi/records/business'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Section } from '@/ui/Section'
import { AutosaveTextareaField, AutosaveTextField } from './AutosaveFields'
import { BusinessLogo, type BusinessLogoProps } from './BusinessLogo'
import { MapPinBlock } from './MapPinBlock'
import { ProfileAutosaveProvider } from './ProfileAutosave'

/**
 * The logo image is left out because the form reads it from settings; given separately, the two
 * could disagree.
 */
interface BusinessProfileFormProps extends Omit<BusinessLogoProps, 'logoImage'> {
  settings: BusinessSettings
}

/**
 * The rest, logo, also holds canEdit, which governs the text fields and the map as well as the
 * logo.
 */
export function BusinessProfileForm({ settings, ...logo }: BusinessProfileFormProps) {
  return (
    <ProfileAutosaveProvider settings={settings}>
      <BusinessIdentitySection {...logo} logoImage={settings.logoImage} />
      <BusinessContactSection canEdit={logo.canEdit} />
    </ProfileAutosaveProvider>
  )
}

function BusinessIdentitySection(logo: BusinessLogoProps) {
  // The prefix applies to each key here: nameLabel is looked up as profilePage.nameLabel in the
  // business texts.
  const { t } = useTranslation('business', { keyPrefix: 'profilePage' })
  return (
    <Section
      title={t('identitySection')}
      tourAnchor={TOUR_ANCHORS.businessProfileBranding}
      className="flex flex-col gap-5 md:flex-row md:items-start md:gap-7"
    >
      <BusinessLogo {...logo} />
      <div className="flex min-w-0 flex-1 flex-col gap-5">
        <AutosaveTextField
          name="name"
          persianDigits
          label={t('nameLabel')}
          hint={t('nameHint')}
          placeholder={t('nameLabel')}
          disabled={!logo.canEdit}
        />
        <AutosaveTextareaField
          name="description"
          rows={4}
          label={t('aboutLabel')}
          hint={t('aboutHint')}
          placeholder={t('aboutHint')}
          disabled={!logo.canEdit}
        />
      </div>
    </Section>
  )
}

/**
 * Takes only canEdit, since the phone, the address and the pin find their values in the context.
 */
function BusinessContactSection({ canEdit }: { canEdit: boolean }) {
  const { t } = useTranslation('business', { keyPrefix: 'profilePage' })
  return (
    <Section
      title={t('contactSection')}
      subtitle={t('contactHint')}
      tourAnchor={TOUR_ANCHORS.businessProfileContact}
      className="flex flex-col gap-5"
    >
      <AutosaveTextField
        name="phone"
        type="tel"
        inputMode="tel"
        autoComplete="tel"
        dir="ltr"
        label={t('phoneLabel')}
        hint={t('phoneHint')}
        placeholder={t('phonePlaceholder')}
        disabled={!canEdit}
      />
      <AutosaveTextField
        name="address"
        label={t('addressLabel')}
        hint={t('addressHint')}
        placeholder={t('addressPlaceholder')}
        disabled={!canEdit}
      />
      <MapPinBlock canEdit={canEdit} />
    </Section>
  )
}

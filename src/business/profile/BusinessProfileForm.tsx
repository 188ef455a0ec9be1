import { zodResolver } from '@hookform/resolvers/zod'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import type { BusinessSettings, BusinessSettingsPatch } from '@/shared/lib/api/openapi/records/business'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Form } from '@/ui/fields/Form'
import { Section } from '@/ui/Section'
import { AutosaveTextareaField, AutosaveTextField } from './AutosaveFields'
import { BusinessLogo, type BusinessLogoProps } from './BusinessLogo'
import { MapPinBlock } from './MapPinBlock'
import { ProfileAutosaveProvider } from './ProfileAutosave'
import { businessProfileSchema, toProfileFormValues } from './profile-form'

interface BusinessProfileFormProps extends Omit<BusinessLogoProps, 'logoImage'> {
  settings: BusinessSettings
  onSave: (patch: BusinessSettingsPatch) => Promise<unknown>
}

/** There is no save button: each field saves itself when it is left. */
export function BusinessProfileForm({ settings, onSave, ...logo }: BusinessProfileFormProps) {
  const form = useForm({
    resolver: zodResolver(businessProfileSchema),
    defaultValues: toProfileFormValues(settings),
    mode: 'onTouched',
  })
  return (
    <Form {...form}>
      <ProfileAutosaveProvider settings={settings} onSave={onSave}>
        <BusinessIdentitySection {...logo} logoImage={settings.logoImage} />
        <BusinessContactSection canEdit={logo.canEdit} />
      </ProfileAutosaveProvider>
    </Form>
  )
}

function BusinessIdentitySection(logo: BusinessLogoProps) {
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

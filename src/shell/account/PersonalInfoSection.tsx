import { zodResolver } from '@hookform/resolvers/zod'
import { Pencil } from 'lucide-react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import type { UserProfile } from '@/shared/lib/api/openapi/records/account'
import { Button } from '@/ui/Button'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { TextField } from '@/ui/fields/TextField'
import { Section } from '@/ui/Section'
import { ProfileFormActions } from './ProfileFormActions'
import { MissingValue, ProfileRow } from './ProfileRow'
import { profileNameSchema } from './profile-names'

interface PersonalInfoSectionProps {
  profile: UserProfile
  canEdit: boolean
  isSaving: boolean
  isEditing: boolean
  onEditingChange: (open: boolean) => void
  /** The form stays open when it fails. */
  onSubmit: (values: { name: string }) => Promise<void>
}

export function PersonalInfoSection(props: PersonalInfoSectionProps) {
  const { t } = useTranslation('profile')
  const { profile, canEdit, isEditing, onEditingChange } = props
  return (
    <LabeledGroup label={t('personalInfo.title')}>
      <Section flush>
        {isEditing ? (
          <NameForm {...props} />
        ) : (
          <ProfileRow
            label={t('personalInfo.name')}
            value={profile.name.trim() || <MissingValue>{t('personalInfo.empty')}</MissingValue>}
            end={
              canEdit && (
                <Button variant="outline" size="sm" onClick={() => onEditingChange(true)}>
                  <Pencil aria-hidden />
                  {t('edit')}
                </Button>
              )
            }
          />
        )}
      </Section>
    </LabeledGroup>
  )
}

function NameForm({ profile, isSaving, onEditingChange, onSubmit }: PersonalInfoSectionProps) {
  const { t } = useTranslation('profile')
  const form = useForm({ resolver: zodResolver(profileNameSchema), defaultValues: { name: profile.name } })
  const isBusy = isSaving || form.formState.isSubmitting
  const close = () => onEditingChange(false)
  return (
    <form
      id="profile-personal"
      noValidate
      onSubmit={form.handleSubmit((values) => onSubmit(values).then(close, () => {}))}
      className="flex flex-col gap-4 p-3.75 lg:max-w-lg"
    >
      <TextField
        control={form.control}
        name="name"
        label={t('personalInfo.name')}
        placeholder={t('personalInfo.namePlaceholder')}
        autoComplete="name"
        disabled={isBusy}
        autoFocus
      />
      <ProfileFormActions isSaving={isBusy} onCancel={close} />
    </form>
  )
}

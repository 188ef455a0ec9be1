/*
 * Shows the name of a profile as a row, or as a form while the caller says that it is being
 * edited. The edit button and the closing form merely report to the caller, who holds the flag. A
 * submitted name goes to onSubmit, and its promised answer decides whether the form closes.
 */
import { Pencil } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { UserProfile } from '@/shared/lib/api/openapi/records/account'
import { Button } from '@/ui/Button'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Section } from '@/ui/Section'
import { profileNameSchema } from '../credentials/profile-names'
import { ProfileFieldForm, useEditButtonRef } from './ProfileFieldForm'
import { MissingValue, ProfileRow } from './ProfileRow'

interface PersonalInfoSectionProps {
  profile: UserProfile
  /**
   * Only hides or shows the edit button; a form that is already open stays.
   */
  canEdit: boolean
  /**
   * Keeps the form's field and buttons disabled while true.
   */
  isSaving: boolean
  isEditing: boolean
  onEditingChange: (open: boolean) => void
  /** Promises whether it was saved; otherwise the form stays open. */
  onSubmit: (values: { name: string }) => Promise<boolean>
}

export function PersonalInfoSection(props: PersonalInfoSectionProps) {
  const { t } = useTranslation('profile')
  const { profile, canEdit, isSaving, isEditing, onEditingChange, onSubmit } = props
  // Lives here because the row with the button is gone while the form is open, and the hook must
  // remember across that time that editing went on.
  const editButton = useEditButtonRef(isEditing)
  return (
    <LabeledGroup label={t('personalInfo.title')}>
      <Section flush>
        {isEditing ? (
          <ProfileFieldForm
            id="profile-personal"
            label={t('personalInfo.name')}
            placeholder={t('personalInfo.namePlaceholder')}
            autoComplete="name"
            persianDigits
            field="name"
            stored={profile.name}
            schema={profileNameSchema.shape.name}
            isSaving={isSaving}
            onSubmit={(name) => onSubmit({ name })}
            onClose={() => onEditingChange(false)}
          />
        ) : (
          <ProfileRow
            label={t('personalInfo.name')}
            value={profile.name.trim() || <MissingValue>{t('personalInfo.empty')}</MissingValue>}
            end={
              canEdit && (
                <Button ref={editButton} variant="outline" size="sm" onClick={() => onEditingChange(true)}>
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

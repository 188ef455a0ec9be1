/*
 * Shows the email address and the phone number of a profile, of which only the address can be
 * changed. The caller holds whether the address is being edited; this code picks the form or the
 * row by that flag and reports wishes back through the callbacks. The form passes its value to
 * onEmailSubmit and closes by the promised answer.
 */
import { Pencil } from 'lucide-react'
import type { Ref } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { UserProfile } from '@/shared/lib/api/openapi/records/account'
import { Button } from '@/ui/Button'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Section } from '@/ui/Section'
import { profileEmailSchema } from '../credentials/profile-names'
import { ProfileFieldForm, useEditButtonRef } from './ProfileFieldForm'
import { MissingValue, ProfileRow, RowDivider } from './ProfileRow'
import { VerificationBadge } from './VerificationBadge'

interface ContactInfoSectionProps {
  profile: UserProfile
  /**
   * When false, the row offers neither editing nor verifying. It doesn't close a form that is open
   * already, since isEditingEmail alone decides that.
   */
  canEdit: boolean
  isSavingEmail: boolean
  isEditingEmail: boolean
  /**
   * Asks for the form to open or close; nothing changes until the caller passes a new
   * isEditingEmail.
   */
  onEditingEmailChange: (open: boolean) => void
  /** Promises whether it was saved; otherwise the form stays open. */
  onEmailSubmit: (values: { email: string }) => Promise<boolean>
  onVerifyEmail: () => void
}

export function ContactInfoSection(props: ContactInfoSectionProps) {
  const { t } = useTranslation('profile')
  const { profile, isSavingEmail, isEditingEmail, onEditingEmailChange, onEmailSubmit } = props
  // Called here and not in EmailRow, because that row is unmounted while the form is open. A ref
  // of its own would have forgotten by then that editing went on, and the focus couldn't return to
  // the button.
  const editButton = useEditButtonRef(isEditingEmail)
  return (
    <LabeledGroup label={t('contactInfo.title')} footer={!isEditingEmail && t('contactInfo.phoneReadOnly')}>
      <Section flush>
        {isEditingEmail ? (
          <ProfileFieldForm
            id="profile-contact"
            type="email"
            dir="ltr"
            label={t('contactInfo.email')}
            placeholder="name@example.com"
            autoComplete="email"
            field="email"
            stored={profile.email ?? ''}
            schema={profileEmailSchema.shape.email}
            isSaving={isSavingEmail}
            onSubmit={(email) => onEmailSubmit({ email })}
            onClose={() => onEditingEmailChange(false)}
          />
        ) : (
          <EmailRow {...props} editButton={editButton} />
        )}
        <RowDivider />
        <ProfileRow
          label={t('contactInfo.phone')}
          value={profile.phone ? toPersianDigits(profile.phone) : <MissingValue>{t('contactInfo.empty')}</MissingValue>}
          isLtr={Boolean(profile.phone)}
          end={profile.phone && <VerificationBadge verified={profile.isPhoneVerified} />}
        />
      </Section>
    </LabeledGroup>
  )
}

interface EmailRowProps extends ContactInfoSectionProps {
  editButton: Ref<HTMLButtonElement>
}

function EmailRow({ profile, canEdit, editButton, onEditingEmailChange, onVerifyEmail }: EmailRowProps) {
  const { t } = useTranslation('profile')
  // An address of nothing but spaces becomes empty, so it shows as missing and the button offers
  // to add one.
  const email = profile.email?.trim()
  // An unverified address gets the verify button in place of the badge, provided that the member
  // may edit. Without that right the badge stays and tells that it is unverified; without an
  // address neither appears.
  const isToVerify = email && !profile.isEmailVerified && canEdit
  return (
    <ProfileRow
      label={t('contactInfo.email')}
      value={email || <MissingValue>{t('contactInfo.empty')}</MissingValue>}
      isLtr={Boolean(email)}
      valueClassName={email && 'font-latin'}
      end={
        (email || canEdit) && (
          <>
            {email && !isToVerify && <VerificationBadge verified={profile.isEmailVerified} />}
            {isToVerify && (
              <Button variant="outline" size="sm" onClick={onVerifyEmail}>
                {t('contactInfo.verifyEmail')}
              </Button>
            )}
            {canEdit && (
              <Button ref={editButton} variant="outline" size="sm" onClick={() => onEditingEmailChange(true)}>
                <Pencil aria-hidden />
                {t(email ? 'edit' : 'contactInfo.addEmail')}
              </Button>
            )}
          </>
        )
      }
    />
  )
}

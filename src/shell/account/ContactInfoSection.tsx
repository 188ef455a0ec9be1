import { zodResolver } from '@hookform/resolvers/zod'
import { Pencil } from 'lucide-react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { UserProfile } from '@/shared/lib/api/openapi/records/account'
import { Button } from '@/ui/Button'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { TextField } from '@/ui/fields/TextField'
import { Section } from '@/ui/Section'
import { ProfileFormActions } from './ProfileFormActions'
import { MissingValue, ProfileRow, RowDivider } from './ProfileRow'
import { profileEmailSchema } from './profile-names'
import { VerificationBadge } from './VerificationBadge'

interface ContactInfoSectionProps {
  profile: UserProfile
  canEdit: boolean
  isSavingEmail: boolean
  isEditingEmail: boolean
  onEditingEmailChange: (open: boolean) => void
  /** The form stays open when it fails. */
  onEmailSubmit: (values: { email: string }) => Promise<void>
  onVerifyEmail: () => void
}

export function ContactInfoSection(props: ContactInfoSectionProps) {
  const { t } = useTranslation('profile')
  const { profile, isEditingEmail } = props
  return (
    <LabeledGroup label={t('contactInfo.title')} footer={!isEditingEmail && t('contactInfo.phoneReadOnly')}>
      <Section flush>
        {isEditingEmail ? <EmailForm {...props} /> : <EmailRow {...props} />}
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

function EmailRow({ profile, canEdit, onEditingEmailChange, onVerifyEmail }: ContactInfoSectionProps) {
  const { t } = useTranslation('profile')
  const email = profile.email?.trim()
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
              <Button variant="outline" size="sm" onClick={() => onEditingEmailChange(true)}>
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

function EmailForm({ profile, isSavingEmail, onEditingEmailChange, onEmailSubmit }: ContactInfoSectionProps) {
  const { t } = useTranslation('profile')
  const form = useForm({ resolver: zodResolver(profileEmailSchema), defaultValues: { email: profile.email ?? '' } })
  const isBusy = isSavingEmail || form.formState.isSubmitting
  const close = () => onEditingEmailChange(false)
  return (
    <form
      id="profile-contact"
      noValidate
      onSubmit={form.handleSubmit((values) => onEmailSubmit(values).then(close, () => {}))}
      className="flex flex-col gap-4 p-3.75 lg:max-w-lg"
    >
      <TextField
        control={form.control}
        name="email"
        type="email"
        label={t('contactInfo.email')}
        placeholder="name@example.com"
        autoComplete="email"
        dir="ltr"
        disabled={isBusy}
        autoFocus
      />
      <ProfileFormActions isSaving={isBusy} onCancel={close} />
    </form>
  )
}

/*
 * Loads the user's profile and lays out its sections, with one save function for both the name and
 * the e-mail address. ProfilePage deals with loading and failure and hands a loaded profile to
 * ProfileContent, which keeps the editing and dialog state. The sections get the profile as a
 * prop, not as a local copy, so they follow whatever the query holds.
 */
import { Info } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/session/account/AuthContext'
import { normalizeUserProfile } from '@/session/account/session-state'
import { useUserProfile } from '@/session/shared-queries'
import { useWrite } from '@/session/writes/use-write'
import type { UserProfile } from '@/shared/lib/api/openapi/records/account'
import { Container } from '@/ui/Container'
import { InlineNotice } from '@/ui/InlineNotice'
import { PageContent } from '@/ui/screens/PageContent'
import { Loaded } from '../page/Loaded'
import { AccountInfoSection } from './AccountInfoSection'
import { getProfileUpdateErrorMessage, type ProfileChanges, useUpdateMyProfile } from './account-api'
import { ContactInfoSection } from './ContactInfoSection'
import { EmailVerificationDialog } from './EmailVerificationDialog'
import { PersonalInfoSection } from './PersonalInfoSection'
import { ProfileHero } from './ProfileHero'
import { ProfileLoadError } from './ProfileLoadError'
import { ProfileSkeleton } from './ProfileSkeleton'
import { ProfileStatusBanner } from './ProfileStatusBanner'
import { canEditProfile, isProfileReadOnly } from './profile-status'

export function ProfilePage() {
  const query = useUserProfile()
  // One element serves both a failed request and a missing profile, so either case offers the same
  // retry. isFetching is true during a refetch too, which keeps the button disabled until it
  // settles.
  const loadError = <ProfileLoadError isRetrying={query.isFetching} onRetry={() => void query.refetch()} />
  return (
    <Loaded query={query} placeholder={<ProfileSkeleton />} failure={() => loadError} notFound={loadError}>
      {(profile) => (
        <Container>
          <PageContent>
            <ProfileContent profile={profile} />
          </PageContent>
        </Container>
      )}
    </Loaded>
  )
}

function ProfileContent({ profile }: { profile: UserProfile }) {
  const { t } = useTranslation('profile')
  const { refreshUser } = useAuth()
  // Both sections share this one write, so while a name is being saved the e-mail form counts as
  // saving too, and the other way round.
  const { send, isPending: isSaving } = useWrite(useUpdateMyProfile())
  const [isEditingName, setIsEditingName] = useState(false)
  const [isEditingEmail, setIsEditingEmail] = useState(false)
  const [isVerifyingEmail, setIsVerifyingEmail] = useState(false)
  // Combined with the editing flags below: if the status stops allowing edits, an open form closes
  // even though its own flag is still true.
  const canEdit = canEditProfile(profile)

  const save = (changes: ProfileChanges) =>
    send(changes, {
      success: t('updateSuccess'),
      failure: getProfileUpdateErrorMessage,
      onDone: (answer) => {
        // The answer already shows everywhere; the user need not wait for a second one.
        void refreshUser()
        // The dialog opens only if the change included an e-mail address and the answer holds one
        // that is not verified. Saving just a name therefore never opens it.
        const updated = normalizeUserProfile(answer)
        if ('email' in changes && updated?.email && !updated.isEmailVerified) setIsVerifyingEmail(true)
      },
    })

  return (
    <>
      <ProfileHero profile={profile} />
      <ProfileStatusBanner profile={profile} />
      {isProfileReadOnly(profile) && <InlineNotice icon={<Info />} message={t('readOnlyNotice')} />}
      <PersonalInfoSection
        profile={profile}
        canEdit={canEdit}
        isSaving={isSaving}
        isEditing={canEdit && isEditingName}
        onEditingChange={setIsEditingName}
        onSubmit={save}
      />
      <ContactInfoSection
        profile={profile}
        canEdit={canEdit}
        isSavingEmail={isSaving}
        isEditingEmail={canEdit && isEditingEmail}
        onEditingEmailChange={setIsEditingEmail}
        onEmailSubmit={save}
        onVerifyEmail={() => setIsVerifyingEmail(true)}
      />
      <AccountInfoSection profile={profile} />
      {profile.email && (
        <EmailVerificationDialog
          open={isVerifyingEmail}
          onOpenChange={setIsVerifyingEmail}
          email={profile.email}
          onVerified={() => void refreshUser()}
        />
      )}
    </>
  )
}

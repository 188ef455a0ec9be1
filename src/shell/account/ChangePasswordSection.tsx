/*
 * Changes the password of the signed-in user. The hook holds the form and the write; the section
 * below it draws the fields. A submit passes the schema first, then goes through send, and success
 * empties the form and fetches the user anew. After a failure the form isn't reset, so what was
 * typed is still there.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { KeyRound } from 'lucide-react'
import { useEffect } from 'react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/session/account/AuthContext'
import { useWrite } from '@/session/writes/use-write'
import { getApiErrorMessage, getHttpStatus } from '@/shared/lib/api/api-errors'
import { Button } from '@/ui/Button'
import { PasswordField } from '@/ui/fields/PasswordField'
import { Section } from '@/ui/Section'
import { changePasswordSchema } from '../credentials/password-schema'
import { UsernameForPasswordManager } from '../credentials/UsernameForPasswordManager'
import { useChangePassword } from './account-api'

/**
 * Also what a reset returns to. Strings rather than undefined keep the fields controlled from the
 * first render on.
 */
const EMPTY = { currentPassword: '', newPassword: '', confirmPassword: '' }

function useChangePasswordForm() {
  const { t } = useTranslation('privacy')
  const { refreshUser } = useAuth()
  const change = useChangePassword()
  const { isError } = change
  const { send } = useWrite(change)
  const form = useForm({ resolver: zodResolver(changePasswordSchema), defaultValues: EMPTY })
  useEffect(() => {
    if (isError) form.setFocus('currentPassword')
  }, [isError, form])

  // Runs only with values that have passed the schema. The confirmation stays behind in the form
  // and isn't sent.
  const submit = form.handleSubmit(async ({ currentPassword, newPassword }) => {
    // Awaited because isSubmitting lasts as long as this promise: it disables the fields and keeps
    // the button busy until the write has settled.
    await send(
      { currentPassword, newPassword },
      {
        success: t('changePassword.success'),
        // The reset takes the passwords out of the fields and sets isSubmitted back to false.
        // Typing the next password therefore doesn't validate the whole form before it is
        // submitted again.
        onDone: () => {
          form.reset()
          // Not awaited, so the form is free again without waiting for the user's data.
          void refreshUser()
        },
        // The client's toast tells the user.
        onFailed: (error) =>
          console.error('Error changing password:', getHttpStatus(error), getApiErrorMessage(error, '')),
      },
    )
  })
  return { form, submit }
}

export function ChangePasswordSection() {
  const { t } = useTranslation('privacy')
  const { user } = useAuth()
  const { form, submit } = useChangePasswordForm()
  // The form state of react-hook-form is a proxy: reading a flag while rendering is what
  // subscribes to it. Read only inside a handler, isSubmitted could change without a new render.
  const { isSubmitting, isSubmitted } = form.formState
  return (
    <Section icon={<KeyRound />} title={t('changePassword.title')} subtitle={t('changePassword.description')}>
      <form
        noValidate
        aria-label={t('changePassword.title')}
        onSubmit={submit}
        // Each password is compared with another one, whose message a change may settle as well.
        onChange={() => isSubmitted && void form.trigger()}
        className="flex flex-col gap-5"
      >
        <UsernameForPasswordManager identifier={user?.phone ?? ''} />
        <PasswordField
          control={form.control}
          name="currentPassword"
          label={t('changePassword.currentPassword')}
          placeholder={t('changePassword.currentPasswordPlaceholder')}
          autoComplete="current-password"
          disabled={isSubmitting}
        />
        <PasswordField
          control={form.control}
          name="newPassword"
          label={t('changePassword.newPassword')}
          placeholder={t('changePassword.newPasswordPlaceholder')}
          autoComplete="new-password"
          showRequirements
          disabled={isSubmitting}
        />
        <PasswordField
          control={form.control}
          name="confirmPassword"
          label={t('changePassword.confirmPassword')}
          placeholder={t('changePassword.confirmPasswordPlaceholder')}
          autoComplete="new-password"
          disabled={isSubmitting}
        />
        <Button type="submit" className="w-full" loading={isSubmitting} busyLabel={t('changePassword.submitting')}>
          <KeyRound aria-hidden />
          {t('changePassword.submit')}
        </Button>
      </form>
    </Section>
  )
}

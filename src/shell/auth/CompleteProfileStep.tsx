/*
 * Collects the name and first password of a new account and sends them off. The form checks its
 * values against profileSchema and passes the parsed result to useWrite, which wraps the
 * completion mutation. On success the session is bootstrapped again instead of navigating from
 * here; the only navigation in this step is the way to sign out.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useMutation } from '@tanstack/react-query'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { authOtpApi } from '@/session/operations'
import { useWrite } from '@/session/writes/use-write'
import { z } from '@/shared/zod'
import { Button } from '@/ui/Button'
import { PasswordField } from '@/ui/fields/PasswordField'
import { TextField } from '@/ui/fields/TextField'
import { AuthPageFrame } from '@/ui/screens/AuthPageFrame'
import { newPasswordSchema } from '../credentials/password-schema'
import { personNameSchema } from '../credentials/profile-names'
import { AUTH_ROUTES } from '../places/auth-paths'
import { markUserAsExisting } from './auth-navigation'
import { SubmitButton } from './SubmitButton'

/**
 * The name is trimmed before its length is checked, so a field of spaces counts as empty. The pipe
 * runs personNameSchema only if that check passed, which leaves a blank name with the one message
 * that it is required.
 */
const profileSchema = z.object({
  name: z.string().trim().min(1, 'نام و نام خانوادگی الزامی است').pipe(personNameSchema),
  password: newPasswordSchema,
})

/** A new account gives its name and a first password before the app opens. */
export function CompleteProfileStep() {
  const { t } = useTranslation('auth')
  const navigate = useNavigate()
  const { retryBootstrap } = useAuth()
  const form = useForm({ resolver: zodResolver(profileSchema), defaultValues: { name: '', password: '' } })
  const completion = useMutation({
    mutationFn: (profile: z.infer<typeof profileSchema>) => authOtpApi.completeProfile(profile),
    // What retryBootstrap returns is handed back to the mutation, which stays pending until that
    // has settled. The form therefore remains locked while the session is being read again, and
    // not just during the request.
    onSuccess: () => {
      markUserAsExisting()
      // From here on the page follows the session.
      return retryBootstrap()
    },
  })
  // isPending disables both fields and the sign-out button, so nobody can edit the values or leave
  // while they are being sent.
  const { send, isPending } = useWrite(completion)
  return (
    <AuthPageFrame title={t('profile.title')} description={t('profile.subtitle')}>
      <form
        id="auth-profile-form"
        noValidate
        onSubmit={form.handleSubmit((profile) => void send(profile))}
        className="flex flex-col gap-5"
      >
        <TextField
          control={form.control}
          name="name"
          persianDigits
          label={t('profile.name')}
          placeholder={t('profile.namePlaceholder')}
          autoComplete="name"
          disabled={isPending}
          autoFocus
        />
        <PasswordField
          control={form.control}
          name="password"
          label={t('profile.password')}
          placeholder={t('profile.passwordPlaceholder')}
          showRequirements
          autoComplete="new-password"
          disabled={isPending}
        />
        <SubmitButton busy={isPending} label={t('profile.submit')} busyLabel={t('profile.submitting')} />
        <Button
          type="button"
          variant="ghost"
          disabled={isPending}
          onClick={() => void navigate(AUTH_ROUTES.logout, { replace: true })}
        >
          {t('profile.signOut')}
        </Button>
      </form>
    </AuthPageFrame>
  )
}

/*
 * Proves that an email address belongs to the user, by a code sent to it. Opening the drawer
 * empties the form and requests a code, and the status of that request picks what is shown: a
 * spinner, an error or the field. A full code or the verify button submits the form; a confirmed
 * code closes the drawer and then tells the caller. Form and requests live in the dialog, so they
 * outlast the field, which is unmounted during a resend.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useEffect, useRef } from 'react'
import { Controller, type UseFormReturn, useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useWrite } from '@/session/writes/use-write'
import { isRefusal } from '@/shared/lib/api/api-errors'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'
import { Button } from '@/ui/Button'
import { CodeField, OTP_CODE_LENGTH } from '@/ui/fields/CodeField'
import { Spinner } from '@/ui/Spinner'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { useConfirmEmail, useRequestEmailCode } from './account-api'
import { ResendButton } from './ResendButton'

/**
 * Ties the verify button in the drawer's footer to the form, which isn't around it: through this
 * id the button submits it all the same.
 */
const FORM_ID = 'profile-email-code'
/**
 * Shared by the schema and the button, so the button isn't enabled for a code that the schema
 * refuses as too short.
 */
const MIN_CODE_LENGTH = 4

/**
 * The messages are looked up once, when the module loads, so the texts must be ready by then. The
 * pattern takes 0 to 9 only; digits of another script have to be converted before they get here.
 */
const codeSchema = z.object({
  code: z
    .string()
    .min(MIN_CODE_LENGTH, i18n.t('profile:emailVerification.validation.codeMin'))
    .max(8, i18n.t('profile:emailVerification.validation.codeMax'))
    .regex(/^\d+$/, i18n.t('profile:emailVerification.validation.codeDigits')),
})
type CodeForm = UseFormReturn<z.infer<typeof codeSchema>>

interface EmailVerificationDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  email: string
  onVerified: () => void
}

/** Sends a code to the address each time it opens, and takes it. */
export function EmailVerificationDialog({ open, onOpenChange, email, onVerified }: EmailVerificationDialogProps) {
  const { t } = useTranslation('profile')
  // Somebody who is still typing isn't told that the code is too short.
  const form = useForm({
    resolver: zodResolver(codeSchema),
    defaultValues: { code: '' },
    mode: 'onChange',
    delayError: 1000,
  })
  // Two ways to start the same request. The effect needs no promise, while a resend hands one on
  // to its button. Both move the same status, so a resend brings the spinner back too.
  const { mutate: requestCode, mutateAsync: requestAnotherCode, status, data } = useRequestEmailCode()
  const confirm = useConfirmEmail()
  const { send, isPending: isVerifying } = useWrite(confirm, { open })
  // Whether the present opening has had its code requested. The effect also runs when one of its
  // other dependencies changes, and without this mark such a run would send another code.
  const hasRequested = useRef(false)
  useEffect(() => {
    if (open && !hasRequested.current) {
      form.reset()
      requestCode()
    }
    // Written after the check. Opening finds false, sends and stores true; a further run while
    // open finds true and sends nothing; closing stores false, so the next opening sends again.
    hasRequested.current = open
  }, [open, form, requestCode])
  useEffect(() => {
    if (!confirm.error) return
    // A refused code is of no more use and is cleared. After another failure, such as a lost
    // connection, it stays and can be sent again.
    if (isRefusal(confirm.error)) form.resetField('code')
    form.setFocus('code')
  }, [confirm.error, form])

  const resend = () => {
    // What was typed belonged to the earlier code.
    form.reset()
    return requestAnotherCode()
  }
  const submit = form.handleSubmit(async ({ code }) => {
    await send(code, {
      success: t('contactInfo.emailVerified'),
      onDone: () => {
        onOpenChange(false)
        onVerified()
      },
    })
  })

  // Looks at the length alone and leaves the rest to the schema: 123 keeps the button disabled,
  // 1234 enables it once the request has succeeded. Watching the field renders the dialog anew as
  // it changes.
  const canSubmit = status === 'success' && !isVerifying && form.watch('code').length >= MIN_CODE_LENGTH
  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={onOpenChange}
      title={t('emailVerification.title')}
      description={t('emailVerification.description')}
      footer={
        <div className="grid w-full auto-cols-fr grid-flow-col gap-2">
          <ResendButton
            onResend={resend}
            labelResend={t('emailVerification.resend')}
            labelCountdown={(count) => t('emailVerification.resendCountdown', { replace: { count } })}
            initialCooldown={data?.cooldown}
            disabled={isVerifying || status === 'pending'}
          />
          {status !== 'error' && (
            <Button
              type="submit"
              form={FORM_ID}
              disabled={!canSubmit}
              loading={isVerifying}
              busyLabel={t('emailVerification.verifying')}
            >
              {t('emailVerification.verify')}
            </Button>
          )}
        </div>
      }
    >
      {/* As high as the code's form, so that the sheet stays still while the code is on its way. */}
      <div className="flex min-h-42 flex-col justify-center">
        {status === 'pending' && (
          <p role="status" className="flex items-center justify-center gap-2 text-body-2 text-ink-3">
            <Spinner strokeWidth={1.75} className="size-5" />
            {t('emailVerification.sendingCode')}
          </p>
        )}
        {status === 'error' && (
          <p role="alert" className="text-center text-body-2 text-ink-2">
            {t('emailVerification.sendError')}
          </p>
        )}
        {status === 'success' && <CodeEntry form={form} email={email} isVerifying={isVerifying} onSubmit={submit} />}
      </div>
    </ResponsiveDrawer>
  )
}

/** The sentence is cut where the address stands: on a line and in letters of its own, read from left to right. */
function CodeSentNotice({ email }: { email: string }) {
  const { t } = useTranslation('profile')
  // A line break goes in as the address and marks the cut, so "Sent to {address}." would give
  // "Sent to " and ".". The translation must hold no line break of its own, or the text after the
  // second one would be lost.
  const [before, after] = t('emailVerification.codeSent', { email: '\n' }).split('\n')
  return (
    <p className="text-center text-body-2 text-ink-2 wrap-anywhere">
      {before}
      <bdi className="block font-latin font-semibold">{email}</bdi>
      {after}
    </p>
  )
}

interface CodeEntryProps {
  form: CodeForm
  email: string
  isVerifying: boolean
  onSubmit: () => Promise<void>
}

function CodeEntry({ form, email, isVerifying, onSubmit }: CodeEntryProps) {
  const { t } = useTranslation('profile')
  return (
    <form
      id={FORM_ID}
      noValidate
      onSubmit={(event) => {
        // The submit handler is called without the event, so it can't stop the browser from
        // sending the form and reloading the page.
        event.preventDefault()
        void onSubmit()
      }}
      className="flex flex-col gap-4"
    >
      <CodeSentNotice email={email} />
      <Controller
        control={form.control}
        name="code"
        render={({ field, fieldState }) => (
          <CodeField
            ref={field.ref}
            value={field.value}
            onBlur={field.onBlur}
            label={t('emailVerification.codeLabel')}
            disabled={isVerifying}
            error={fieldState.error}
            onChange={(code) => {
              // True only on the step from a shorter code to a full one. If the length is 6, the
              // sixth digit or a pasted code submits, but exchanging a digit of a full code
              // doesn't.
              const isComplete = code.length === OTP_CODE_LENGTH && field.value.length < OTP_CODE_LENGTH
              // Has to come before the submit, which reads the form's own values and would
              // otherwise check the code as it was before this change.
              field.onChange(code)
              if (isComplete) void onSubmit()
            }}
          />
        )}
      />
    </form>
  )
}

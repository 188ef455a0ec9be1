import { useTranslation } from 'react-i18next'
import { formatCountdown, useResendCooldown } from '../credentials/resend-cooldown'

interface ResendCodeLinkProps {
  /** Fails when no code was sent. */
  onResend: () => Promise<{ cooldown: number }>
  initialCooldown?: number
  disabled?: boolean
}

/** Sends another code, once the service would send one. */
export function ResendCodeLink({ onResend, initialCooldown = 0, disabled = false }: ResendCodeLinkProps) {
  const { t } = useTranslation('auth')
  const { cooldown, isLoading, canResend, handleResend } = useResendCooldown(onResend, initialCooldown)
  return (
    <div aria-live="polite" className="flex h-6 items-center text-caption text-ink-3">
      {canResend ? (
        <button
          type="button"
          disabled={disabled}
          // The screen tells of a failure under its field.
          onClick={() => void handleResend().catch(() => {})}
          className="press-area rounded-small font-semibold text-accent-deep focus-ring disabled:text-ink-off"
        >
          {t('otp.resend')}
        </button>
      ) : isLoading ? (
        t('otp.resendSending')
      ) : (
        <span>
          {t('otp.resendCountdownPrefix')} {/* A screen reader is told of the countdown once, not every second. */}
          <span role="timer" aria-live="off" dir="ltr" className="inline-block font-semibold text-ink-2 tabular-nums">
            {formatCountdown(cooldown)}
          </span>{' '}
          {t('otp.resendCountdownSuffix')}
        </span>
      )}
    </div>
  )
}

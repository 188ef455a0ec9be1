import { Button, type ButtonProps } from '@/ui/Button'
import { formatCountdown, useResendCooldown } from '../credentials/resend-cooldown'

interface ResendButtonProps extends Omit<ButtonProps, 'onClick' | 'children'> {
  onResend: Parameters<typeof useResendCooldown>[0]
  labelResend: string
  /** Builds the label from the time that is left. */
  labelCountdown: (countdown: string) => string
  initialCooldown?: number
}

export function ResendButton({
  onResend,
  labelResend,
  labelCountdown,
  initialCooldown = 0,
  disabled = false,
  variant = 'outline',
  ...props
}: ResendButtonProps) {
  const { cooldown, isLoading, canResend, handleResend } = useResendCooldown(onResend, initialCooldown)
  const label = cooldown > 0 ? labelCountdown(formatCountdown(cooldown)) : labelResend
  return (
    <Button
      type="button"
      {...props}
      variant={variant}
      disabled={disabled || !canResend}
      loading={isLoading}
      busyLabel={label}
      // Whoever sends the code tells of a failure; here another try is possible at once.
      onClick={() => void handleResend().catch(() => {})}
    >
      {label}
    </Button>
  )
}

import { Button } from '@/ui/Button'
import { Spinner } from '@/ui/Spinner'

interface SubmitButtonProps {
  busy: boolean
  label: string
  busyLabel: string
}

/** The one decision of a sign-in step; while it is at work it says at what. */
export function SubmitButton({ busy, label, busyLabel }: SubmitButtonProps) {
  return (
    <Button type="submit" size="lg" className="w-full" disabled={busy} aria-busy={busy}>
      {busy && <Spinner />}
      {busy ? busyLabel : label}
    </Button>
  )
}

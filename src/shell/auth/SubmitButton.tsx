import { Button } from '@/ui/Button'

interface SubmitButtonProps {
  busy: boolean
  label: string
  busyLabel: string
}

/** The one decision of a sign-in step; while it is at work it says at what. */
export function SubmitButton({ busy, label, busyLabel }: SubmitButtonProps) {
  return (
    <Button type="submit" size="lg" className="w-full" loading={busy} busyLabel={busyLabel}>
      {label}
    </Button>
  )
}

import type { ReactNode } from 'react'
import { useNavigate } from 'react-router'
import { Button } from '../Button'
import { giveUp, type PendingWrite } from '../press/pending-write'

interface GiveUpButtonProps {
  /** The page that the form was opened from. */
  to: string
  /** What the form sends. While it waits for the connection, giving up takes it back. */
  write: PendingWrite
  children: ReactNode
}

/** Stands beside a form's final action. No step stays behind that would lead to the form again. */
export function GiveUpButton({ to, write, children }: GiveUpButtonProps) {
  const navigate = useNavigate()
  const leave = () => {
    giveUp(write)
    void navigate(to, { replace: true })
  }
  return (
    <Button type="button" variant="outline" className="flex-1" disabled={write.isRunning} onClick={leave}>
      {children}
    </Button>
  )
}

import type { ReactNode } from 'react'
import { useNavigate } from 'react-router'
import { Button } from '../Button'
import { raiseShield } from '../sheets/press-shield'

interface GiveUpButtonProps {
  /** The page that the form was opened from. */
  to: string
  disabled?: boolean
  children: ReactNode
}

/** Stands beside a form's final action. No step stays behind that would lead to the form again. */
export function GiveUpButton({ to, disabled, children }: GiveUpButtonProps) {
  const navigate = useNavigate()
  const leave = () => {
    raiseShield({ scrolls: true })
    void navigate(to, { replace: true })
  }
  return (
    <Button type="button" variant="outline" className="flex-1" disabled={disabled} onClick={leave}>
      {children}
    </Button>
  )
}

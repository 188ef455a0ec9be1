import { useEffect, useState } from 'react'
import { toPersianDigits } from '@/shared/digits'

const after = (seconds: number): number => Date.now() + seconds * 1000
const secondsUntil = (moment: number): number => Math.max(0, Math.ceil((moment - Date.now()) / 1000))

/** "۱:۰۵", written from left to right. */
export function formatCountdown(seconds: number): string {
  return toPersianDigits(`${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`)
}

/** Whole seconds until the moment. It counts by the clock: a phone that slept shows the right time at once. */
function useSecondsUntil(moment: number): number {
  const [, tick] = useState(0)
  const seconds = secondsUntil(moment)
  useEffect(() => {
    if (seconds === 0) return
    const timer = setTimeout(() => tick((count) => count + 1), moment - Date.now() - (seconds - 1) * 1000)
    return () => clearTimeout(timer)
  })
  return seconds
}

type Resend = () => Promise<{ cooldown?: number } | null | undefined>

/** Holds back a control that sends a code again until the service would send one. */
export function useResendCooldown(resend: Resend, initialCooldown = 0) {
  const [given, setGiven] = useState(initialCooldown)
  const [endsAt, setEndsAt] = useState(() => after(initialCooldown))
  const [isLoading, setIsLoading] = useState(false)
  if (given !== initialCooldown) {
    setGiven(initialCooldown)
    setEndsAt(after(initialCooldown))
  }
  const cooldown = useSecondsUntil(endsAt)
  const canResend = !isLoading && cooldown === 0

  const handleResend = async () => {
    if (!canResend) return
    setIsLoading(true)
    try {
      const answer = await resend()
      setEndsAt(after(Math.max(0, answer?.cooldown ?? 0)))
    } finally {
      setIsLoading(false)
    }
  }
  return { cooldown, isLoading, canResend, handleResend }
}

/*
 * A button that reads the campaign again and then rests for 30 seconds. A successful read starts
 * the cooldown, whose remaining seconds replace the label; a failed one is told to the user and
 * leaves the button ready for another try.
 */
import { RefreshCw } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { tellUntoldFailure } from '@/session/error-toasts'
import { toPersianDigits } from '@/shared/digits'
import { Button } from '@/ui/Button'

const COOLDOWN_MS = 30_000

/** Counts by the clock, not by its ticks: a phone in a pocket skips those. */
function useRefreshCooldown() {
  // Both times sit in one state, so no render can pair a new end with an old clock.
  const [{ endsAt, now }, setTimes] = useState({ endsAt: 0, now: 0 })
  // Rounded up: 29.2 seconds left show as 30 and 0.4 as 1, so the button isn't freed before the
  // time is over.
  const seconds = Math.max(0, Math.ceil((endsAt - now) / 1000))
  const isCooling = seconds > 0
  useEffect(() => {
    // Depends on the flag rather than on the seconds, so one timer serves the whole cooldown and
    // is cleared when it reaches zero.
    if (!isCooling) return
    const timer = setInterval(() => setTimes((times) => ({ ...times, now: Date.now() })), 1000)
    return () => clearInterval(timer)
  }, [isCooling])
  const start = () => {
    const at = Date.now()
    setTimes({ endsAt: at + COOLDOWN_MS, now: at })
  }
  return { seconds, start }
}

interface CampaignRefreshButtonProps {
  /** Also while it waits for the connection. */
  isFetching: boolean
  /**
   * Has to resolve with the outcome, even for a failure: refresh has no catch for a rejected
   * promise.
   */
  onRefresh: () => Promise<{ isSuccess: boolean; error: unknown }>
}

export function CampaignRefreshButton({ isFetching, onRefresh }: CampaignRefreshButtonProps) {
  const { t } = useTranslation('smsCampaigns')
  const { seconds, start } = useRefreshCooldown()
  const refresh = async () => {
    const { isSuccess, error } = await onRefresh()
    if (isSuccess) start()
    else tellUntoldFailure(error)
  }
  return (
    <Button
      type="button"
      variant="outline"
      size="xs"
      className="[&_svg]:size-4"
      disabled={isFetching || seconds > 0}
      onClick={refresh}
    >
      <RefreshCw aria-hidden className={isFetching ? 'animate-spin' : undefined} />
      {seconds > 0 ? t('detail.refreshCooldown', { seconds: toPersianDigits(seconds) }) : t('detail.refresh')}
    </Button>
  )
}

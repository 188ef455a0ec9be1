import { CircleAlert, CircleCheck, WifiOff } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/use-connectivity'
import { InlineNotice } from '@/ui/InlineNotice'
import { describeFailure, type FinanceFailure } from '../data/failure'

/** Says why the buttons that write are disabled; nothing while the device is online. */
export function FinanceOfflineBanner() {
  const { t } = useTranslation('finance')
  if (useConnectivity().isOnline) return null
  return <InlineNotice variant="warning" icon={<WifiOff />} message={t('offline')} />
}

/** Who has pressed a button at the foot of a long page would not see an alert at its top. */
function bringIntoView(alert: HTMLElement | null): void {
  void alert?.scrollIntoView({ block: 'nearest' })
}

export function FinanceFailureAlert({ failure }: { failure: FinanceFailure | null | undefined }) {
  const text = failure && describeFailure(failure)
  if (!text) return null
  return (
    <div ref={bringIntoView} role="alert" className="scroll-my-24">
      <InlineNotice variant="danger" icon={<CircleAlert />} message={text} />
    </div>
  )
}

/** Says that a write went through, on a screen that stays open. */
export function FinanceDone({ children }: { children: string }) {
  return (
    <p role="status" className="flex gap-2.5 rounded-control bg-settled-tint px-4 py-3 text-caption text-settled">
      <CircleCheck aria-hidden strokeWidth={1.75} className="mt-0.5 size-4 shrink-0" />
      {children}
    </p>
  )
}

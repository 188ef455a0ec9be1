import { CircleAlert, WifiOff } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/ConnectivityContext'
import { InlineNotice } from '@/ui/InlineNotice'
import { describeFailure, type FinanceFailure } from '../books/failure'

/** Says why the buttons that write are disabled; nothing while the device is online. */
export function FinanceOfflineBanner() {
  const { t } = useTranslation('finance')
  if (useConnectivity().isOnline) return null
  return <InlineNotice variant="warning" icon={<WifiOff />} message={t('offline')} />
}

/** The button that failed may stand a screen further down. */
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

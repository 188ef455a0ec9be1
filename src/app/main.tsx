import './head-start'
import '@/texts'
import '@/ui/theme.css'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { installCheckoutBusinessCleanup } from '@/business/gateway/payment-cleanup'
import { startSession } from '@/session/account/start-session'
import { queryClient } from '@/session/query-client'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { captureReferralCode } from '@/shell/referral/pending-referral-code'
import { refuseDoubleTaps } from '@/ui/press/double-tap'
import { App } from './App'

installCheckoutBusinessCleanup()

if (isPhoneShell()) {
  // Without it the app runs on; its data is only read anew less often.
  import('./android-runtime')
    .then(({ startAndroidRuntime }) =>
      startAndroidRuntime(() => void queryClient.refetchQueries({ type: 'active', stale: true })),
    )
    .catch(() => {})
}

// The first drawing may lead on to another address.
captureReferralCode(window.location)

refuseDoubleTaps()

// Before the first drawing: the gates then open with it when the service has answered already.
startSession()

const root = document.getElementById('root')
if (root) {
  createRoot(root).render(
    <StrictMode>
      <App />
    </StrictMode>,
  )
}

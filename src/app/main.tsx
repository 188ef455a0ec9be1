import './head-start'
import '@/texts'
import '@/ui/theme.css'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { installCheckoutBusinessCleanup } from '@/business/checkout/checkout-storage'
import { queryClient } from '@/session/query-client'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { App } from './App'

installCheckoutBusinessCleanup(queryClient)

if (isPhoneShell()) {
  // Without it the app runs on; its data is only read anew less often.
  import('./android-runtime')
    .then(({ startAndroidRuntime }) =>
      startAndroidRuntime(() => void queryClient.refetchQueries({ type: 'active', stale: true })),
    )
    .catch(() => {})
}

const root = document.getElementById('root')
if (root) {
  createRoot(root).render(
    <StrictMode>
      <App />
    </StrictMode>,
  )
}

// Every piece of the kit in all its states, for the eyes of the team: open /kit.html on the dev server.
import '@/texts'
import '../theme.css'
import { DirectionProvider } from '@base-ui/react/direction-provider'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { MemoryRouter } from 'react-router'
import { refuseDoubleTaps } from '../press/double-tap'
import { AppToaster } from '../toasts/AppToaster'
import { ToastProvider } from '../toasts/toast'
import { Kit } from './Kit'

refuseDoubleTaps()

const root = document.getElementById('root')
if (root) {
  createRoot(root).render(
    <StrictMode>
      <DirectionProvider direction="rtl">
        <ToastProvider>
          <MemoryRouter>
            <Kit />
          </MemoryRouter>
          <AppToaster />
        </ToastProvider>
      </DirectionProvider>
    </StrictMode>,
  )
}

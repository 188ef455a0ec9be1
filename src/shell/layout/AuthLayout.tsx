import { Outlet } from 'react-router'
import { ScrollToTop } from '@/ui/screens/ScrollToTop'
import { useDocumentTitle } from '../page/use-document-title'

/** The frame around the sign-in: none but the room that the phone needs for itself. */
export function AuthLayout() {
  useDocumentTitle()
  return (
    <div className="flex h-dvh flex-col bg-surface pt-(--kavendo-safe-area-top) md:bg-canvas">
      <ScrollToTop />
      <main className="flex min-h-0 flex-1 flex-col overflow-y-auto">
        <Outlet />
      </main>
    </div>
  )
}

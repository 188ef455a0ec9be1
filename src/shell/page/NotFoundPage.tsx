/*
 * Fills the screen with a "not found" message and a link to the dashboard, and names the document
 * to match.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { Button } from '@/ui/Button'
import { ScrollToTop } from '@/ui/screens/ScrollToTop'
import { NotFoundState } from '@/ui/screens/StateScreen'
import { useDocumentTitle } from './use-document-title'

export function NotFoundPage() {
  const { t } = useTranslation('common')
  // The same text is the heading below, so the tab and the page agree.
  useDocumentTitle(t('notFound.title'))
  return (
    <>
      <ScrollToTop />
      <main className="flex min-h-svh flex-col items-center justify-center bg-canvas px-3">
        <NotFoundState size="page" titleAs="h1" title={t('notFound.title')} description={t('notFound.message')}>
          <Button asChild>
            <Link to="/dashboard">{t('notFound.backToDashboard')}</Link>
          </Button>
        </NotFoundState>
      </main>
    </>
  )
}

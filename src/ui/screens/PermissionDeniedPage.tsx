/*
 * Tells users that they may not see a page, and offers a link to the dashboard as the way on.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { Button } from '../Button'
import { Container } from '../Container'
import { ScrollToTop } from './ScrollToTop'
import { PageStateScreen } from './StateScreen'

export function PermissionDeniedPage() {
  const { t } = useTranslation('common')
  // `ScrollToTop` draws nothing; it is here for what its effects do to the window's scroll
  // position.
  return (
    <Container>
      <ScrollToTop />
      <PageStateScreen
        variant="access-denied"
        title={t('permissionDenied.title')}
        description={t('permissionDenied.message')}
      >
        <Button asChild>
          <Link to="/dashboard">{t('permissionDenied.backToDashboard')}</Link>
        </Button>
      </PageStateScreen>
    </Container>
  )
}

/*
 * Shows a failed load of the profile as an alert with a retry button, below the placeholder for
 * the page's head. What a retry does is left to the caller, which also reports whether one is
 * running.
 */
import { RefreshCw } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Container } from '@/ui/Container'
import { PageContent } from '@/ui/screens/PageContent'
import { ProfileHeroSkeleton } from './ProfileSkeleton'

/**
 * While isRetrying is true the button is disabled, so a second click cannot start another retry.
 */
export function ProfileLoadError({ onRetry, isRetrying }: { onRetry: () => void; isRetrying: boolean }) {
  const { t } = useTranslation('profile')
  return (
    <Container>
      <PageContent>
        <ProfileHeroSkeleton />
        <Card className="flex flex-col items-center gap-4 px-card py-7 text-center">
          <p role="alert" className="text-body-2 text-ink-2">
            {t('loadError')}
          </p>
          <Button variant="outline" disabled={isRetrying} onClick={onRetry}>
            <RefreshCw aria-hidden className={isRetrying ? 'animate-spin' : undefined} />
            {t('retry')}
          </Button>
        </Card>
      </PageContent>
    </Container>
  )
}

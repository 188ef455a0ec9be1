/*
 * Catches an error thrown while the children render and puts a card with two ways out in their
 * place. React turns the throw into `hasError`, `render` then swaps the children for the fallback,
 * and the fallback's first button clears the flag so that the children mount afresh.
 */
import { Component, type ErrorInfo, type ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Card, CardContent, CardHeader, CardTitle } from '@/ui/Card'

/** Shows a way out where a part of the screen can't be drawn. */
export class ErrorBoundary extends Component<{ children: ReactNode }, { hasError: boolean }> {
  override state = { hasError: false }

  /**
   * React calls this during rendering, so it does nothing but return the new state; the logging
   * waits for `componentDidCatch`, where side effects are allowed.
   */
  static getDerivedStateFromError() {
    return { hasError: true }
  }

  override componentDidCatch(error: unknown, errorInfo: ErrorInfo) {
    console.error('ErrorBoundary caught an error:', error, errorInfo)
  }

  override render() {
    if (!this.state.hasError) return this.props.children
    // If the cause is still there, the children throw again and the card comes back.
    return <ErrorBoundaryFallback onReset={() => this.setState({ hasError: false })} />
  }
}

export function ErrorBoundaryFallback({ onReset }: { onReset: () => void }) {
  const { t } = useTranslation('common')
  return (
    <div className="flex min-h-svh items-center justify-center bg-canvas p-3">
      <Card className="w-full max-w-2xl">
        <CardHeader>
          <CardTitle className="font-bold text-danger text-title-1">{t('errorBoundary.title')}</CardTitle>
        </CardHeader>
        <CardContent className="flex flex-col gap-5">
          <p className="text-body-2 text-ink-3">{t('errorBoundary.message')}</p>
          <div className="flex gap-2 *:flex-1">
            <Button onClick={onReset}>{t('errorBoundary.tryAgain')}</Button>
            {/* A new page rather than a route: what broke may still be in memory. */}
            <Button variant="outline" onClick={() => window.location.assign('/dashboard')}>
              {t('errorBoundary.backToDashboard')}
            </Button>
          </div>
        </CardContent>
      </Card>
    </div>
  )
}

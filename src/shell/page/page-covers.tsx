import { Container } from '@/ui/Container'
import { BootstrapScreen } from '@/ui/screens/BootstrapScreen'

const BELOW_HEADER = 'flex flex-1 flex-col items-center justify-center gap-3'

/** The same for every gate, so that the spinner stays in its place from the session to the rights. */
export function LoadingCover() {
  return <BootstrapScreen state="loading" className={BELOW_HEADER} />
}

export function ConnectionCover({ onRetry, isRetrying }: { onRetry: () => Promise<void>; isRetrying?: boolean }) {
  return (
    <Container>
      <BootstrapScreen
        state="connection-issue"
        className={BELOW_HEADER}
        onRetry={() => void onRetry()}
        isRetrying={isRetrying}
      />
    </Container>
  )
}

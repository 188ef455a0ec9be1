/*
 * Centres the connection-issue card in the free space, and drops what onRetry returns, so a
 * refetch that gives a promise can be passed in directly.
 */
import { BootstrapScreen } from '@/ui/screens/BootstrapScreen'

interface ConnectionCardProps {
  isRetrying: boolean
  onRetry: () => unknown
}

export function ConnectionCard({ isRetrying, onRetry }: ConnectionCardProps) {
  return (
    <div className="mx-auto flex w-full max-w-md flex-1 flex-col justify-center px-3 py-7">
      <BootstrapScreen state="connection-issue" card isRetrying={isRetrying} onRetry={() => void onRetry()} />
    </div>
  )
}

import type { UseQueryResult } from '@tanstack/react-query'
import { useTranslation } from 'react-i18next'
import { getApiErrorMessage, getHttpStatus } from '@/shared/api-errors'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { AccessDeniedState } from '@/ui/screens/StateScreen'

/** For entries that could not be read. Another try helps against a lost connection, not against a missing right. */
export function PickerFailure({ query }: { query: Pick<UseQueryResult, 'error' | 'refetch' | 'isFetching'> }) {
  const { t } = useTranslation('common')
  const { error, refetch, isFetching } = query
  if (getHttpStatus(error) !== 403) {
    return <ConnectionErrorState size="compact" onRetry={() => void refetch()} isRetrying={isFetching} />
  }
  return (
    <AccessDeniedState size="compact" title={t('permissionDenied.title')} description={getApiErrorMessage(error, '')} />
  )
}

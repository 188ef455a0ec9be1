import { useEffect } from 'react'
import { useLocation } from 'react-router'
import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import { captureReturnTo, resolveReturnTo } from '@/shell/auth/auth-paths'

/** The page that waits for a business. It stays known while the user goes between choosing and creating one. */
export function useReturnTo(): () => string | null {
  const { search } = useLocation()
  useEffect(() => captureReturnTo(search), [search])
  return () => resolveReturnTo(useAuthFlowStore.getState().returnTo, search)
}

import { useEffect } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import { captureReturnTo, clearReturnTo, resolvePostAuthPath, resolveReturnTo } from '../places/auth-paths'

/** The page that waits for a business. It stays known while the user goes between choosing and creating one. */
export function useReturnTo() {
  const { search } = useLocation()
  const navigate = useNavigate()
  useEffect(() => captureReturnTo(search), [search])
  const returnTo = resolveReturnTo(
    useAuthFlowStore((flow) => flow.returnTo),
    search,
  )

  /** Goes there, now that a business is selected. */
  const enterBusiness = () => {
    const destination = resolvePostAuthPath(returnTo)
    clearReturnTo()
    void navigate(destination, { replace: true })
  }
  return { returnTo, enterBusiness }
}

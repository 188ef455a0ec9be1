import { useNavigate } from 'react-router'
import { pendingJoinTokenStore } from '../auth/pending-join-token'

/** Leaves the invitation for good: a later sign-in doesn't come back to it. */
export function useLeaveInvitation() {
  const navigate = useNavigate()
  return (path: string) => {
    pendingJoinTokenStore.remove()
    void navigate(path, { replace: true })
  }
}

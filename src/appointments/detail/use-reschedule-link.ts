import { useEffect, useEffectEvent } from 'react'
import { useLocation, useNavigate } from 'react-router'

/** Other pages ask for the new time through `?action=reschedule`, which is answered once, when the visit is there. */
export function useRescheduleLink(isSettled: boolean, onRequest: () => void) {
  const { search, hash, state } = useLocation()
  const navigate = useNavigate()
  const isRequested = isSettled && new URLSearchParams(search).get('action') === 'reschedule'
  const answer = useEffectEvent(() => {
    const query = new URLSearchParams(search)
    query.delete('action')
    void navigate({ search: query.toString(), hash }, { replace: true, state })
    onRequest()
  })
  useEffect(() => {
    if (isRequested) answer()
  }, [isRequested])
}

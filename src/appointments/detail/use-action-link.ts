/*
 * Reads a requested action from the address, ignores names outside its list, and hands it to the
 * page once the visit has settled.
 */
import { useEffect, useEffectEvent } from 'react'
import { useLocation, useNavigate } from 'react-router'

const LINKED_ACTIONS = ['reschedule', 'cancel'] as const

type LinkedAction = (typeof LINKED_ACTIONS)[number]

/** Other pages ask what `?action=` names, which is answered once, when the visit is there. */
export function useActionLink(isSettled: boolean, onRequest: (action: LinkedAction) => void) {
  const { search, hash, state } = useLocation()
  const navigate = useNavigate()
  const named = new URLSearchParams(search).get('action')
  const action = isSettled ? LINKED_ACTIONS.find((linked) => linked === named) : undefined
  const answer = useEffectEvent(async (requested: LinkedAction) => {
    const query = new URLSearchParams(search)
    query.delete('action')
    // The parameter is removed before the request is passed on, replacing the history entry, so
    // going back doesn't ask again.
    await navigate({ search: query.toString(), hash }, { replace: true, state })
    onRequest(requested)
  })
  useEffect(() => {
    if (action) void answer(action)
  }, [action])
}

import { useQuery } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { useLocation } from 'react-router'
import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import { businessesQuery } from '@/session/shared-queries'
import type { BusinessSummary } from '@/shared/lib/api/openapi/records/business'
import { BootstrapScreen } from '@/ui/screens/BootstrapScreen'
import { resolveReturnTo } from '../places/auth-paths'
import { usePostAuthNavigation } from './auth-navigation'
import { ConnectionCard } from './ConnectionCard'

/** Leads on whom the app is open to; nothing but a missing list of businesses holds it up. */
export function EnterApp() {
  const { data: businesses, errorUpdateCount, isFetching, isPaused, refetch } = useQuery(businessesQuery)
  if (businesses) return <EnterBusiness businesses={businesses} />
  if (errorUpdateCount > 0 || isPaused) return <ConnectionCard isRetrying={isFetching} onRetry={refetch} />
  return <BootstrapScreen state="loading" />
}

function EnterBusiness({ businesses }: { businesses: BusinessSummary[] }) {
  const { search } = useLocation()
  const { navigateAfterAuth } = usePostAuthNavigation()
  // Leaving forgets the way back; whoever asks again still has to get the same answer.
  const [start] = useState(() => ({
    businesses,
    returnTo: resolveReturnTo(useAuthFlowStore.getState().returnTo, search),
  }))
  useEffect(() => navigateAfterAuth(start.businesses, start.returnTo), [start, navigateAfterAuth])
  return <BootstrapScreen state="loading" />
}

/** The invitation that brought the user here comes before everything else. */
export function EnterInvitation({ token }: { token: string }) {
  const { leaveSignIn } = usePostAuthNavigation()
  useEffect(() => leaveSignIn(`/join/${encodeURIComponent(token)}`), [leaveSignIn, token])
  return <BootstrapScreen state="loading" />
}

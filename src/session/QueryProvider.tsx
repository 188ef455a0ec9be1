import { QueryClientProvider } from '@tanstack/react-query'
import { type ReactNode, useEffect } from 'react'
import { installOnlineRefetch, queryClient } from './query-client'

export function QueryProvider({ children }: { children: ReactNode }) {
  useEffect(() => installOnlineRefetch(queryClient), [])
  return <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
}

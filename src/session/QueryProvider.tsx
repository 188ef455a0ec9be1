/*
 * Gives the tree the shared query client and runs two installers on it at mount; what each returns
 * serves as its effect's cleanup at unmount.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { type ReactNode, useEffect } from 'react'
import { installOnlineRefetch, queryClient } from './query-client'
import { installWaitingWriteNotice } from './writes/waiting-writes'

export function QueryProvider({ children }: { children: ReactNode }) {
  useEffect(() => installOnlineRefetch(queryClient), [])
  useEffect(() => installWaitingWriteNotice(queryClient), [])
  return <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
}

import type { ReactNode } from 'react'
import { EmptyState } from './StateScreen'

interface EmptyStatePanelProps {
  title: ReactNode
  description?: ReactNode
  children?: ReactNode
  className?: string
}

/** What a list shows in place of its rows. */
export function EmptyStatePanel(props: EmptyStatePanelProps) {
  return <EmptyState {...props} />
}

import type { ReactNode } from 'react'
import { PageContent } from './PageContent'

export interface SettingsPageBodyProps {
  description?: ReactNode
  children?: ReactNode
}

/** A settings page and its skeleton alike: what the page is for, then its groups. */
export function SettingsPageBody({ description, children }: SettingsPageBodyProps) {
  return (
    <PageContent>
      {description && <p className="-mb-2 px-4 text-body-2 text-ink-3">{description}</p>}
      {children}
    </PageContent>
  )
}

import type { ReactNode } from 'react'
import { PageContent } from './PageContent'
import { PageLead } from './PageLead'

export interface SettingsPageBodyProps {
  description?: ReactNode
  children?: ReactNode
}

/** A settings page and its skeleton alike: what the page is for, then its groups. */
export function SettingsPageBody({ description, children }: SettingsPageBodyProps) {
  return (
    <PageContent>
      {description && <PageLead className="-mb-3">{description}</PageLead>}
      {children}
    </PageContent>
  )
}

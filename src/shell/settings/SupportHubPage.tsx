/*
 * Shows the support sections in a grid, two columns wide on large screens. The changelog sheet
 * sits inside the provider with them, since an entry's action opens it through the shared context.
 */
import { Container } from '@/ui/Container'
import { PageContent } from '@/ui/screens/PageContent'
import { SUPPORT_SECTIONS } from '../navigation/settings-menu'
import { SettingsMenuProvider } from './SettingsMenuContext'
import { SettingsChangelogSheet, SettingsSection } from './SettingsSection'

export function SupportHubPage() {
  return (
    <SettingsMenuProvider>
      <Container>
        <PageContent className="lg:grid lg:grid-cols-2 lg:items-start">
          {SUPPORT_SECTIONS.map((section) => (
            <SettingsSection key={section.titleKey} section={section} />
          ))}
        </PageContent>
      </Container>
      <SettingsChangelogSheet />
    </SettingsMenuProvider>
  )
}

import { useTranslation } from 'react-i18next'
import type { TextKey } from '@/texts'
import { Container } from '@/ui/Container'
import { PageContent } from '@/ui/screens/PageContent'
import { getSettingsMenuItems, type SettingsMenuKey } from '../navigation/settings-menu'
import { SettingsMenuProvider } from './SettingsMenuContext'
import { SettingsChangelogSheet, SettingsSection } from './SettingsSection'
import { useVisibleSettingsItems } from './use-visible-settings-items'

interface HubSection {
  titleKey: TextKey<'settings'>
  itemIds: readonly SettingsMenuKey[]
}

const SECTIONS: readonly HubSection[] = [
  { titleKey: 'hubs.support.sections.help', itemIds: ['privacy', 'tickets', 'help'] },
  { titleKey: 'hubs.support.sections.app', itemIds: ['changelog', 'clearCache'] },
]

export function SupportHubPage() {
  return (
    <SettingsMenuProvider>
      <Container>
        <PageContent className="lg:grid lg:grid-cols-2 lg:items-start">
          {SECTIONS.map((section) => (
            <SupportSection key={section.titleKey} {...section} />
          ))}
        </PageContent>
      </Container>
      <SettingsChangelogSheet />
    </SettingsMenuProvider>
  )
}

function SupportSection({ titleKey, itemIds }: HubSection) {
  const { t } = useTranslation('settings')
  return <SettingsSection title={t(titleKey)} items={useVisibleSettingsItems(getSettingsMenuItems(itemIds))} />
}

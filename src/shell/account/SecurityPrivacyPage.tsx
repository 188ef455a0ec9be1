/*
 * Lays out the security and privacy page: the password section next to the account activity and a
 * short list of facts about the user's data. The bare import of the privacy texts is there for its
 * side effect, so it has to stay although no name is taken from it.
 */
import '@/texts/privacy'
import { Database, Eye, ShieldCheck, UserRoundCheck } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Container } from '@/ui/Container'
import { IconInfoRow } from '@/ui/lists/IconInfoRow'
import { Section } from '@/ui/Section'
import { SettingsPageBody } from '@/ui/screens/SettingsPageBody'
import { AccountActivitySection } from './AccountActivitySection'
import { ChangePasswordSection } from './ChangePasswordSection'

export function SecurityPrivacyPage() {
  const { t } = useTranslation('privacy')
  return (
    <Container>
      <SettingsPageBody description={t('description')}>
        <div className="grid items-start gap-3 lg:grid-cols-2">
          <ChangePasswordSection />
          <div className="flex min-w-0 flex-col gap-3">
            <AccountActivitySection />
            <PrivacyInfoSection />
          </div>
        </div>
      </SettingsPageBody>
    </Container>
  )
}

/**
 * A key serves as the React key and also picks the texts: storedData reads
 * privacyInfo.storedData.title and privacyInfo.storedData.description. With "as const" the keys
 * stay literal types, so the text keys built from them are not widened to plain strings.
 */
const PRIVACY_FACTS = [
  { key: 'storedData', icon: Database },
  { key: 'dataAccess', icon: Eye },
  { key: 'dataOwnership', icon: UserRoundCheck },
] as const

function PrivacyInfoSection() {
  const { t } = useTranslation('privacy')
  return (
    <Section icon={<ShieldCheck />} title={t('privacyInfo.title')} subtitle={t('privacyInfo.description')}>
      <div className="flex flex-col gap-5">
        {PRIVACY_FACTS.map(({ key, icon: Icon }) => (
          <IconInfoRow
            key={key}
            className="[&>div]:items-start"
            icon={<Icon aria-hidden />}
            iconColor="primary"
            title={t(`privacyInfo.${key}.title`)}
            description={t(`privacyInfo.${key}.description`)}
          />
        ))}
      </div>
    </Section>
  )
}

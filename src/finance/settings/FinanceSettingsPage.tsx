/*
 * Shows the finance settings to those who may configure them, and a refusal to everyone else. The
 * page reads the settings and hands them to the form, which shows the stored card above the
 * sections that edit it. A salon without settings gets an empty state and the card section alone;
 * the first saved card brings the settings into the query cache, and with them the other sections.
 */
import { useTranslation } from 'react-i18next'
import { Badge } from '@/ui/Badge'
import { FormSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { PageLead } from '@/ui/screens/PageLead'
import { maskCardNumber } from '../data/card-number'
import { useFinanceSettings } from '../data/finance.query'
import { useFinancePermissions } from '../data/permissions'
import type { FinanceSettings } from '../data/records'
import { FinanceMoney } from '../kit/FinanceMoney'
import { FinanceOfflineBanner } from '../kit/FinanceNotices'
import { FinanceDenied, FinanceEmptyState, FinanceLoaded } from '../kit/FinanceStates'
import { CardSection } from './CardSection'
import { CancellationPolicySection, CollectionModeSection } from './DepositSections'

/** Where customers pay, and what becomes of their deposits. There is no button: each change saves itself. */
export function FinanceSettingsPage() {
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  // Hooks must run in the same order on each render, so the permission is passed in here and the
  // refusal is returned only afterwards.
  const stored = useFinanceSettings(may.configure)
  if (!may.configure) return <FinanceDenied />
  return (
    <PageContent className="gap-3">
      <FinanceOfflineBanner />
      <PageLead>{t('settings.lead')}</PageLead>
      <FinanceLoaded query={stored} placeholder={<FormSkeleton action={false} />}>
        {(settings) => <FinanceSettingsForm settings={settings} />}
      </FinanceLoaded>
    </PageContent>
  )
}

function FinanceSettingsForm({ settings }: { settings: FinanceSettings | null }) {
  const { t } = useTranslation('finance')
  // CardSection keeps its place among the children whether or not settings exist. React therefore
  // keeps its state, typed texts included, when the first save turns null into settings.
  return (
    <>
      {settings ? (
        <StoredCard settings={settings} />
      ) : (
        <Section flush>
          <FinanceEmptyState>{t('settings.empty')}</FinanceEmptyState>
        </Section>
      )}
      <CardSection settings={settings} />
      {settings && <CollectionModeSection settings={settings} />}
      {settings && <CancellationPolicySection settings={settings} />}
    </>
  )
}

/** Shows what the service holds, and so that a change has arrived there. */
function StoredCard({ settings: { isActive, cardNumber, defaultDeposit } }: { settings: FinanceSettings }) {
  const { t } = useTranslation('finance')
  // The status role lets a screen reader announce a card or deposit that has changed here, which
  // matters since no button confirms a save.
  return (
    <Section>
      <p role="status" className="flex flex-wrap items-center gap-x-3 text-body-2 text-ink-2">
        <Badge size="sm" variant={isActive ? 'success' : 'secondary'}>
          {t(isActive ? 'settings.active' : 'settings.inactive')}
        </Badge>
        <bdi dir="ltr">{maskCardNumber(cardNumber)}</bdi>
        <span className="ms-auto">{defaultDeposit && <FinanceMoney rials={defaultDeposit.rials} />}</span>
      </p>
    </Section>
  )
}

import { useIsMutating } from '@tanstack/react-query'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Badge } from '@/ui/Badge'
import { FormSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { PageLead } from '@/ui/screens/PageLead'
import { useFinanceSettings } from '../books/books.query'
import { maskCardNumber } from '../books/card-number'
import { useFinancePermissions } from '../books/permissions'
import type { FinanceSettings } from '../books/records'
import { financeQueryKey, useFreshRead } from '../books/use-finance-query'
import { FinanceMoney } from '../kit/FinanceMoney'
import { FinanceOfflineBanner } from '../kit/FinanceNotices'
import { FinanceDenied, FinanceEmptyState, FinanceLoaded, FinanceLoading } from '../kit/FinanceStates'
import { CardSection } from './CardSection'
import { CancellationPolicySection, CollectionModeSection } from './DepositSections'

const PLACEHOLDER = <FormSkeleton action={false} />

/** Where customers pay, and what becomes of their deposits. There is no button: each change saves itself. */
export function FinanceSettingsPage() {
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  // A save from an earlier visit to this page would change the card behind the form's back.
  const isWriting = useIsMutating({ mutationKey: financeQueryKey(useBusinessId(), 'write') }) > 0
  const [isWaiting, setIsWaiting] = useState(isWriting)
  if (isWaiting && !isWriting) setIsWaiting(false)
  if (!may.configure) return <FinanceDenied />
  return (
    <PageContent className="gap-3">
      <FinanceOfflineBanner />
      <PageLead>{t('settings.lead')}</PageLead>
      {isWaiting ? <FinanceLoading>{PLACEHOLDER}</FinanceLoading> : <FinanceSettingsForm />}
    </PageContent>
  )
}

/** Each section takes its values once; later reads only change the summary. */
function FinanceSettingsForm() {
  const { t } = useTranslation('finance')
  const stored = useFreshRead(useFinanceSettings())
  return (
    <FinanceLoaded query={stored} placeholder={PLACEHOLDER}>
      {(settings) => (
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
      )}
    </FinanceLoaded>
  )
}

/** What the service holds: the sign that a change has arrived. */
function StoredCard({ settings: { isActive, cardNumber, defaultDeposit } }: { settings: FinanceSettings }) {
  const { t } = useTranslation('finance')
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

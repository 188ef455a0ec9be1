import { ChevronLeft } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useSearchParams } from 'react-router'
import { formatTehranDateTime } from '@/shared/time/tehran-time'
import { ActionListItem } from '@/ui/lists/ActionList'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { useFinancePermissions } from '../data/permissions'
import { type FinanceReconciliation, useReconciliations } from '../data/reconciliations.query'
import { FinanceDone } from '../kit/FinanceNotices'
import { FinanceRows } from '../kit/FinanceRows'
import { FinanceDenied, FinanceLoaded } from '../kit/FinanceStates'
import { ReconciliationOutcomeForm } from './ReconciliationOutcomeForm'

/** The form keeps its own item: after a lost answer, the list that was read again may no longer hold it. */
type View = { step: 'list'; isSaved: boolean } | { step: 'form'; item: FinanceReconciliation }

/** Declared transfers that lapsed, until somebody has recorded whether their money came. */
export function FinanceReconciliationsPage() {
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  const reconciliations = useReconciliations(may.review)
  const request = useSearchParams()[0].get('request')
  const [view, setView] = useState<View>({ step: 'list', isSaved: false })
  if (!may.review) return <FinanceDenied />
  if (view.step === 'form') {
    return (
      <ReconciliationOutcomeForm
        item={view.item}
        appointmentRead={may.appointmentRead}
        onBack={() => setView({ step: 'list', isSaved: false })}
        onSuccess={() => setView({ step: 'list', isSaved: true })}
      />
    )
  }
  return (
    <PageContent className="gap-3">
      {view.isSaved && <FinanceDone>{t('reconcile.saved')}</FinanceDone>}
      <Section flush>
        <FinanceLoaded query={reconciliations} placeholder={<ListSkeleton rows={2} leading="none" />}>
          {(items) => (
            <FinanceRows
              items={request ? items.filter(({ paymentRequestId }) => paymentRequestId === request) : items}
              getKey={({ id }) => id}
              empty={t(request ? 'reconcile.settled' : 'reconcile.empty')}
            >
              {(item) => (
                <ActionListItem
                  grouped
                  title={t(`reconcile.reasons.${item.reason}`)}
                  subtitle={formatTehranDateTime(item.createdAt)}
                  trailingIcon={<ChevronLeft aria-hidden />}
                  onClick={() => setView({ step: 'form', item })}
                />
              )}
            </FinanceRows>
          )}
        </FinanceLoaded>
      </Section>
    </PageContent>
  )
}

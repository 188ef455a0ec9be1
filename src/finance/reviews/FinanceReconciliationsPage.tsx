/*
 * Shows the open reconciliations as a list and swaps it for an outcome form when a row is pressed,
 * without changing the address. The view state carries the chosen item into the form and a piece
 * of news back to the list. The query keeps running under both, which is how the form learns that
 * its item has gone.
 */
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

/** The form keeps its own item: a colleague may have settled it, and the list then no longer holds it. */
type View = { step: 'list'; news?: 'saved' | 'settled' } | { step: 'form'; item: FinanceReconciliation }

/** Declared transfers that lapsed, until somebody has recorded whether their money came. */
export function FinanceReconciliationsPage() {
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  // Called before the permission check, since hooks must run in the same order on each render; the
  // permission goes in as an argument.
  const reconciliations = useReconciliations(may.review)
  // Narrows the list to one payment request. If none of its items is left, the empty text says
  // settled and not that there is nothing to do.
  const request = useSearchParams()[0].get('request')
  const [view, setView] = useState<View>({ step: 'list' })
  if (!may.review) return <FinanceDenied />
  // Until the list has data, `every` yields undefined, and the comparison with true counts that as
  // not settled. A loaded empty list does count as settled.
  if (view.step === 'form') {
    return (
      <ReconciliationOutcomeForm
        item={view.item}
        isSettled={reconciliations.data?.every(({ id }) => id !== view.item.id) === true}
        appointmentRead={may.appointmentRead}
        onBack={() => setView({ step: 'list' })}
        onSuccess={() => setView({ step: 'list', news: 'saved' })}
        onFoundSettled={() => setView({ step: 'list', news: 'settled' })}
      />
    )
  }
  return (
    <PageContent className="gap-3">
      {view.news && <FinanceDone>{t(`reconcile.${view.news}`)}</FinanceDone>}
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

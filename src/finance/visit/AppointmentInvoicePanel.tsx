/*
 * Shows the invoice of a visit, or offers to make one where there is none. The read comes first:
 * it gives an invoice, null for none, or undefined while nothing is known. A press on the button
 * creates the invoice, and the answer is shown until the read delivers its own. If the outcome of
 * that write is unknown, the button gives way to one that reads again, so that a second invoice is
 * not requested blindly.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { invalidateQueryKeys } from '@/session/query-helpers'
import { useConnectivity } from '@/session/use-connectivity'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Button } from '@/ui/Button'
import { CardSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { createVisitInvoice } from '../data/calls'
import { paymentDependencies } from '../data/dependencies'
import { type FinanceFailure, toFinanceFailure } from '../data/failure'
import { useFinanceSettings, useVisitInvoice, useVisitRequests } from '../data/finance.query'
import { useFinancePermissions } from '../data/permissions'
import { useFinanceMutation } from '../data/use-finance-mutation'
import { financeQueryKey } from '../data/use-finance-query'
import { FinanceFailureAlert, FinanceOfflineBanner } from '../kit/FinanceNotices'
import { FinanceErrorState, FinanceLoading } from '../kit/FinanceStates'
import { type InvoicedVisit, VisitInvoice } from './VisitInvoice'

const OPENABLE = ['scheduled', 'confirmed', 'completed']
const SERVICE_FAULTS = ['SALON_FINANCE_PRICE_MISSING', 'SALON_FINANCE_STAFF_MISSING']

/** The invoice of one visit, inside the visit's own page. */
export function AppointmentInvoicePanel(visit: InvoicedVisit) {
  // The permission is checked outside Panel, so without it none of the reads in there are even set
  // up.
  return useFinancePermissions().invoice ? <Panel visit={visit} /> : null
}

/**
 * Completing or cancelling a visit changes its invoice and its requests too. A visit without an invoice is not read
 * again: the button that makes one would be grey meanwhile, just when the customer pays.
 */
function useReadAgainOnChange({ appointmentId, status }: InvoicedVisit, hasNoInvoice: boolean): void {
  const cache = useQueryClient()
  const businessId = useBusinessId()
  // Starts with the status of the first render, so mounting alone triggers no second read.
  const readFor = useRef(status)
  useEffect(() => {
    if (readFor.current === status) return
    // Noted before the check for a missing invoice: when one is made later, the effect runs again
    // but finds the status already dealt with.
    readFor.current = status
    if (hasNoInvoice) return
    const keys = ['invoice', 'instructions'].map((word) => financeQueryKey(businessId, word, appointmentId))
    invalidateQueryKeys(cache, keys)
  }, [cache, businessId, appointmentId, status, hasNoInvoice])
}

function Panel({ visit }: { visit: InvoicedVisit }) {
  const { appointmentId } = visit
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  const read = useVisitInvoice(appointmentId)
  const requests = useVisitRequests(appointmentId)
  const settings = useFinanceSettings(useFinancePermissions().configure)
  const opening = useFinanceMutation(createVisitInvoice, paymentDependencies)
  // Only null means that there is no invoice. While the read is still undefined, a change of
  // status does invalidate it.
  useReadAgainOnChange(visit, read.data === null)

  const invoice = read.data ?? opening.data
  if (invoice) {
    // Three cases: undefined while the settings are not known, false when the salon has none,
    // otherwise their own flag.
    const settingsActive = settings.data === undefined ? undefined : (settings.data?.isActive ?? false)
    return <VisitInvoice visit={visit} invoice={invoice} requests={requests} settingsActive={settingsActive} />
  }
  const isUncertain = opening.error?.unknown === true
  // An uncertain write skips these early returns, so the button that checks for the invoice stays
  // within reach even if the read has no data.
  if (read.data === undefined && !isUncertain) {
    // A paused query has not failed and would show the skeleton for as long as the connection is
    // gone.
    if (read.isPaused && !isOnline) return <FinanceOfflineBanner />
    if (read.isError) return <Unreadable failure={toFinanceFailure(read.error)} onRetry={read.refetch} />
    return (
      <FinanceLoading>
        <CardSkeleton lines={2} block="h-11" />
      </FinanceLoading>
    )
  }

  // A visit without a status becomes an empty text, which is not in the list, so no invoice can be
  // opened for it.
  const isOpenable = OPENABLE.includes(visit.status ?? '')
  const check = async () => {
    // refetch reports a failure in its result instead of throwing. Only a successful read clears
    // the uncertain write: then either the invoice appears or the button to open one returns.
    // After a failed read the question stays open.
    if ((await read.refetch()).isSuccess) opening.reset()
  }
  return (
    <Section className="flex flex-col gap-4 md:items-start">
      <p className="text-body-2 text-ink-2">
        {t(
          isUncertain
            ? 'overview.invoiceOutcome'
            : isOpenable
              ? 'overview.invoiceEmpty'
              : 'overview.invoiceUnavailable',
        )}
      </p>
      {isOpenable && <FinanceOfflineBanner />}
      {!isUncertain && <FinanceFailureAlert failure={opening.error} />}
      {isUncertain && (
        <Button variant="outline" disabled={!isOnline} loading={read.isFetching} onClick={() => void check()}>
          {t('overview.checkInvoice')}
        </Button>
      )}
      {!isUncertain && isOpenable && (
        <Button
          tinted
          disabled={!isOnline || read.isFetching}
          loading={opening.isPending}
          onClick={() => void opening.send(appointmentId)}
        >
          {t('desk.openInvoice')}
        </Button>
      )}
      <FixServiceLink failure={opening.error} />
    </Section>
  )
}

function Unreadable({ failure, onRetry }: { failure: FinanceFailure; onRetry: () => unknown }) {
  // The general error state offers the retry; the failure's own message is added only if it has
  // one.
  return (
    <Section className="flex flex-col items-center gap-2">
      <FinanceErrorState onRetry={onRetry} />
      {failure.message && (
        <p role="alert" className="text-center text-caption text-danger">
          {failure.message}
        </p>
      )}
      <FixServiceLink failure={failure} />
    </Section>
  )
}

function FixServiceLink({ failure }: { failure: FinanceFailure | null }) {
  const { t } = useTranslation('finance')
  // Only a missing price or staff member can be put right on the services page. With no failure or
  // no code, the text is empty and no link appears.
  if (!SERVICE_FAULTS.includes(failure?.code ?? '')) return null
  return (
    <Button asChild variant="link" size="sm">
      <Link to="/services">{t('invoice.fixService')}</Link>
    </Button>
  )
}

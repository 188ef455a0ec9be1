/*
 * Loads one payment request by the id in the address and lets a reviewer act on it. Permission is
 * checked first, then the request is looked up, and the review gets it only once it was found. A
 * request that is still actionable offers the confirm form and two actions that need a reason; a
 * decided one shows its status, and a reversal if it was confirmed. The writes and the sheet's
 * subject are held in one place, so the form, the buttons and the sheet share the same pending and
 * failure state.
 */
import { TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { useConnectivity } from '@/session/use-connectivity'
import { Button } from '@/ui/Button'
import { InlineNotice } from '@/ui/InlineNotice'
import { CardSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { useVisitInvoice } from '../data/finance.query'
import { useFinancePermissions } from '../data/permissions'
import { isActionableRequest, type PaymentRequest } from '../data/records'
import { FinanceLine } from '../kit/FinanceMoney'
import { FinanceDone, FinanceFailureAlert, FinanceOfflineBanner } from '../kit/FinanceNotices'
import { FinanceDenied, FinanceErrorState, FinanceLoaded } from '../kit/FinanceStates'
import { FinanceStatusBadge } from '../kit/FinanceStatusBadge'
import { ReasonSheet } from './ReasonSheet'
import { RequestFacts } from './RequestFacts'
import { ReviewConfirmForm } from './ReviewConfirmForm'
import { useReviewedRequest } from './reviews.query'
import { type ConfirmOutcome, type ReasonAction, type ReviewWrites, useReviewWrites } from './use-review-writes'

/** One transfer, and what the reviewer found of it in the bank. */
export function FinanceReviewDetailPage() {
  const { requestId = '' } = useParams()
  // The key gives each id a fresh Lookup. useReviewedRequest keeps the last request it found in
  // state, so without the key a new id would go on showing the former request until its own was
  // found.
  return useFinancePermissions().review ? <Lookup key={requestId} requestId={requestId} /> : <FinanceDenied />
}

/**
 * Null means that the lists were read and none held the id; that is shown as an error with a
 * retry, not as an empty page.
 */
function Lookup({ requestId }: { requestId: string }) {
  const lookup = useReviewedRequest(requestId)
  return (
    <FinanceLoaded query={lookup} placeholder={<CardSkeleton block="h-64" />}>
      {(request) => (request ? <Review request={request} /> : <FinanceErrorState onRetry={lookup.refetch} />)}
    </FinanceLoaded>
  )
}

function Review({ request }: { request: PaymentRequest }) {
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  // The hook can't be skipped for a request without an appointment, so it gets an empty id
  // together with false as its second argument.
  const invoice = useVisitInvoice(request.appointmentId ?? '', may.invoice && request.appointmentId !== null)
  const writes = useReviewWrites(request)
  // Which action the sheet asks a reason for. The sheet is rendered by this subject and not by
  // isAsking, so the texts typed in it outlive a mere closing.
  const asked = useSheetSubject<ReasonAction>()
  const isActionable = isActionableRequest(request)
  // Once a colleague has decided, there is nothing left to give a reason for.
  const isAskable = asked.subject === 'reverse' ? request.status === 'confirmed' : isActionable
  // The sheet closes once the status no longer allows the action. A pending write holds it open: a
  // rejection may already have changed the status while its answer is still on the way.
  const isAsking = asked.isOpen && (isAskable || writes.withReason.isPending)
  // An open sheet shows the failure itself, so the page's own alert is silent meanwhile and the
  // same message doesn't appear twice.
  return (
    <PageContent className="gap-3">
      <FinanceOfflineBanner />
      <FinanceFailureAlert failure={isAsking ? null : writes.failure} />
      <div className="grid grid-cols-1 items-start gap-3 md:grid-cols-2">
        <RequestFacts request={request} invoice={invoice} />
        <Section title={t('review.submit')} className="flex flex-col gap-3">
          {isActionable ? (
            <Decision writes={writes} onAsk={asked.show} />
          ) : (
            <>
              <div role="status">
                <FinanceLine label={t('review.serverResult')}>
                  <FinanceStatusBadge status={request.status} />
                </FinanceLine>
              </div>
              <Outcome outcome={writes.outcome} />
              {request.status === 'confirmed' && (
                <Reversal isBlocked={Boolean(invoice.data?.earningsFinalizedAt)} onAsk={asked.show} />
              )}
            </>
          )}
        </Section>
      </div>
      {asked.subject && (
        <ReasonSheet open={isAsking} onOpenChange={asked.setIsOpen} action={asked.subject} writes={writes} />
      )}
    </PageContent>
  )
}

interface Asking {
  /**
   * Opens the sheet only; nothing is sent before a reason is submitted there.
   */
  onAsk: (action: ReasonAction) => void
}

/**
 * Confirming is sent straight from the form, while info and reject go through the sheet. An error
 * whose result is unknown blocks the form, so that the same confirmation isn't simply sent again.
 */
function Decision({ writes: { confirm, outcome }, onAsk }: Asking & { writes: ReviewWrites }) {
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  return (
    <>
      <ReviewConfirmForm
        pending={confirm.isPending}
        blocked={confirm.error?.unknown === true}
        serverMessage={<Outcome outcome={outcome} />}
        onSubmit={(body) => void confirm.send(body)}
      />
      <div className="grid grid-cols-2 gap-2">
        {(['info', 'reject'] as const).map((action) => (
          <Button
            key={action}
            variant={action === 'reject' ? 'destructive' : 'default'}
            tinted
            className="px-2"
            disabled={!isOnline || confirm.isPending}
            onClick={() => onAsk(action)}
          >
            {t(`review.${action}`)}
          </Button>
        ))}
      </div>
    </>
  )
}

/**
 * Any outcome other than confirmed is shown as a mismatch. Null is returned as it is and renders
 * nothing.
 */
function Outcome({ outcome }: { outcome: ConfirmOutcome | null }) {
  const { t } = useTranslation('finance')
  if (outcome === 'confirmed') return <FinanceDone>{t('review.confirmed')}</FinanceDone>
  return outcome && <InlineNotice variant="warning" icon={<TriangleAlert />} message={t('review.mismatch')} />
}

/**
 * Once the invoice's earnings are finalized, the button gives way to a text that tells why, where
 * a merely disabled button would leave the reviewer guessing.
 */
function Reversal({ isBlocked, onAsk }: Asking & { isBlocked: boolean }) {
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  return (
    <>
      <p className="text-caption text-ink-3">{t(isBlocked ? 'review.reverseBlocked' : 'review.reverseLead')}</p>
      {!isBlocked && (
        <Button variant="destructive" tinted disabled={!isOnline} onClick={() => onAsk('reverse')}>
          {t('review.reverse')}
        </Button>
      )}
    </>
  )
}

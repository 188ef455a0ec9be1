/*
 * Lists the online bookings that wait for an answer and owns the sheet in which one is rejected.
 * At first only a few cards show, and a button reveals the rest. A press on reject makes that
 * booking the subject of `rejected`, which opens the sheet; the subject is checked against the
 * current `approvals` on each render, so the sheet does not stay open for a booking that is gone
 * from the list.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { PendingApproval } from '@/shared/lib/api/openapi/records/appointments'
import { LateSheet } from '@/shell/page/LateSheet'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { TourReplayButton } from '@/shell/tours/TourReplayButton'
import { useTourRecord } from '@/shell/tours/tour-record'
import { Badge } from '@/ui/Badge'
import { Button } from '@/ui/Button'
import { useSteadyRows } from '@/ui/lists/use-steady-rows'
import { Section } from '@/ui/Section'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { useVisitWrite } from '../visit-data/appointment.mutations'
import { PendingApprovalCard } from './PendingApprovalCard'

const loadDrawer = () => import('./RejectApprovalDrawer')

/**
 * With 5 bookings the section starts with 2 cards and the button for the rest. Once expanded all 5
 * are shown, `shown.length < approvals.length` no longer holds and the button goes. With 2 or
 * fewer it never appears.
 */
const FIRST_CARDS = 2

interface PendingApprovalsSectionProps {
  businessId: string
  approvals: PendingApproval[]
}

/** Online bookings that wait for the salon's answer. */
export function PendingApprovalsSection({ businessId, approvals }: PendingApprovalsSectionProps) {
  const { t } = useTranslation('appointments')
  const { status } = useTourRecord(businessId, 'pending-confirmations')
  const [isExpanded, setIsExpanded] = useState(false)
  const rejected = useSheetSubject<PendingApproval>()
  const shown = isExpanded ? approvals : approvals.slice(0, FIRST_CARDS)
  const list = useSteadyRows<HTMLUListElement>(shown)
  // Hooks must run on every render, so an empty id stands in until a booking has been chosen.
  const isAnswering = useVisitWrite(rejected.subject?.id ?? '').isPending
  // A colleague may have answered it meanwhile.
  const isOutdated = !approvals.some(({ id }) => id === rejected.subject?.id)
  // Sets state while rendering, which cannot loop because `isOpen` has to be true for it. While an
  // answer is on its way the sheet is left alone, even if the booking has already dropped out of
  // the list: `RejectApprovalDrawer` closes itself when its answer went through.
  if (rejected.isOpen && isOutdated && !isAnswering) rejected.setIsOpen(false)
  // The sheet lies outside the length check, so it is not torn down when the last booking leaves
  // the list. Its `key` mounts a new drawer whenever `opening` changes, and a reason typed earlier
  // does not carry over.
  return (
    <>
      {approvals.length > 0 && (
        <Section
          flush
          tourAnchor={TOUR_ANCHORS.appointmentsPending}
          title={t('pendingSection.title')}
          tourReplay={
            <TourReplayButton businessId={businessId} tourId="pending-confirmations" stepId="pending" status={status} />
          }
          action={
            <Badge variant="warning">{t('pendingSection.count', { count: toPersianDigits(approvals.length) })}</Badge>
          }
        >
          <ul ref={list} aria-label={t('pendingSection.title')} className="*:not-first:border-t">
            {shown.map((approval) => (
              <PendingApprovalCard
                key={approval.id}
                businessId={businessId}
                approval={approval}
                onReject={() => rejected.show(approval)}
              />
            ))}
          </ul>
          {shown.length < approvals.length && (
            <div className="border-hairline border-t p-2">
              <Button variant="ghost" size="sm" className="w-full" onClick={() => setIsExpanded(true)}>
                {t('pendingSection.viewAll')}
              </Button>
            </div>
          )}
        </Section>
      )}
      <LateSheet load={loadDrawer} open={rejected.isOpen} onOpenChange={rejected.setIsOpen}>
        {({ RejectApprovalDrawer }, sheet) =>
          rejected.subject && (
            <RejectApprovalDrawer
              {...sheet}
              key={rejected.opening}
              businessId={businessId}
              approval={rejected.subject}
            />
          )
        }
      </LateSheet>
    </>
  )
}

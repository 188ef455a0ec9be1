/*
 * Drives the submit button of the booking form, from checking the draft to leaving the page or
 * showing why it failed. `handleSubmit` either goes on to `executeCreateAppointment` or opens the
 * SMS warning, and that function is also returned so that the booking can be sent without the
 * check. The draft is read from its store at the moment of the press, while the step of the
 * submission is local state. The two affect each other: a refused time is cleared from the draft,
 * and a change in the draft can clear a failure.
 */
import { useMutation } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { flushSync } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { getCustomerLabel } from '@/appointments/visit/customer-name'
import { hasSmsCredits, useSmsBalanceQuery } from '@/session/salon/sms-balance.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { StoredBeforeError } from '@/session/writes/send-once'
import { useWrite } from '@/session/writes/use-write'
import type {
  Appointment,
  AssignableStaff,
  CreateAppointmentRequest,
} from '@/shared/lib/api/openapi/records/appointments'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { toGregorianDateKey } from '@/shared/time/jalali-date'
import { completeTourIfInProgress } from '@/shell/tours/tour-record'
import { closeTopLayer } from '@/ui/sheets/overlay-layers'
import { shortenName } from '@/ui/toasts/toast'
import { type AppointmentDraft, isAppointmentDraftReady, useAppointmentDraftStore } from '../appointment-draft.store'
import { type BookingFailure, describeBookingFailure } from './booking-errors'
import { createAppointmentMutation } from './create-appointment.mutations'

/**
 * The empty strings merely fill the type, as `handleSubmit` asks `isAppointmentDraftReady` first.
 * Notes of nothing but blanks become undefined instead of an empty text.
 */
function buildCreateRequest(
  { customer, services, selectedSlotStartAt, notes }: AppointmentDraft,
  personnelId: string | undefined,
): CreateAppointmentRequest {
  return {
    customerId: customer?.id.trim() ?? '',
    serviceIds: services.map(({ id }) => id),
    scheduledDate: selectedSlotStartAt?.trim() ?? '',
    notes: notes.trim() || undefined,
    personnelId,
  }
}

/** Nothing where the answer doesn't say. */
function getStaffName(visit: Appointment | null): string | undefined {
  const { member, owner } = visit?.personnel ?? {}
  return (member ?? owner)?.name?.trim()
}

/** After a success the page stays "sending" until it is left: the button must not book twice. */
type Submission = { step: 'idle' | 'sending' } | { step: 'failed'; failure: BookingFailure }

interface SubmitOptions {
  businessId: string
  /** The booking that this one was parted from waits right behind it. */
  isSeparate: boolean
  /** Undefined while nobody knows who can do the cart. */
  cartAssignableStaff: readonly AssignableStaff[] | undefined
  effectivePersonnelId: string | undefined
  cartHasParentMaintenanceConflict: boolean
}

export function useAppointmentSubmit({
  businessId,
  isSeparate,
  cartAssignableStaff,
  effectivePersonnelId,
  cartHasParentMaintenanceConflict,
}: SubmitOptions) {
  const { t } = useTranslation('appointments')
  const navigate = useNavigate()
  const canReadBook = useHasPermission(PERMISSIONS.APPOINTMENT_READ)
  const { data: smsBalance } = useSmsBalanceQuery({ businessId })
  const booking = useWrite(useMutation(createAppointmentMutation(businessId)))
  const [submission, setSubmission] = useState<Submission>({ step: 'idle' })
  const [smsWarningDrawerOpen, setSmsWarningDrawerOpen] = useState(false)

  // With another time chosen, a failure is past; with another customer, the word on the earlier visit of the first one.
  useEffect(
    () =>
      useAppointmentDraftStore.subscribe(({ selectedSlotStartAt, customer }, before) => {
        const isOtherTime = selectedSlotStartAt !== before.selectedSlotStartAt
        // Ids are compared, so a fresh copy of the same customer doesn't count as another one.
        const isOtherCustomer = customer?.id !== before.customer?.id
        if (!isOtherTime && !isOtherCustomer) return
        // The effect runs once, so its closure would keep the first `submission`; the updater gets
        // the current one. A booking on its way is left alone.
        setSubmission((current) => {
          const isPast = current.step === 'failed' && (isOtherTime || current.failure.bookedBefore)
          return isPast ? { step: 'idle' } : current
        })
      }),
    [],
  )

  // Closes the warning too, since a booking sent from there would otherwise fail behind the open
  // drawer.
  function fail(failure: BookingFailure) {
    setSubmission({ step: 'failed', failure })
    setSmsWarningDrawerOpen(false)
  }

  // The order matters. Clearing the slot fires the subscription above, which resets a failed
  // submission to idle; with `fail` called first, the reason would vanish at once.
  function tellRefusal(error: unknown) {
    const failure = describeBookingFailure(error, t)
    // The time is not to be had: it must not look chosen still.
    if (failure.isTimeRefused) useAppointmentDraftStore.getState().setSelectedSlotStartAt(null)
    fail(failure)
  }

  function succeed() {
    completeTourIfInProgress(businessId, 'book-appointment')
    // `replace` takes the form out of the history, so a step back from the next page doesn't
    // return to it.
    if (!isSeparate) return void navigate(canReadBook ? '/appointments' : '/dashboard', { replace: true })
    // A step back would only close what still lies over the page: the warning, or a list that she has opened meanwhile.
    flushSync(() => {
      setSmsWarningDrawerOpen(false)
      closeTopLayer()
    })
    void navigate(-1)
  }

  function executeCreateAppointment() {
    if (cartHasParentMaintenanceConflict) return fail({ submitError: t('validation.parentMaintenanceConflict') })
    // An unknown staff list lets the booking through and leaves the decision to the service,
    // whereas an empty list refuses whoever is chosen. With nobody chosen, the check has no say.
    const isAble = !cartAssignableStaff || cartAssignableStaff.some(({ id }) => id === effectivePersonnelId)
    if (effectivePersonnelId && !isAble) return fail({ submitError: t('messages.personnelServiceMismatch') })

    setSubmission({ step: 'sending' })
    const request = buildCreateRequest(useAppointmentDraftStore.getState(), effectivePersonnelId)
    void booking.send(request, {
      success: (answer) => {
        const words = isSeparate ? 'separateSuccess' : 'success'
        // Whoever has named nobody reads who does the visit.
        const name = !request.personnelId && getStaffName(unwrapEnvelope(answer))
        // A missing or blank staff name also ends in the plain wording.
        return name ? t(`create.cta.${words}WithStaff`, { name: shortenName(name) }) : t(`create.cta.${words}`)
      },
      failure: (error) =>
        error instanceof StoredBeforeError
          ? t('create.bookedBefore.brief', { name: getCustomerLabel(error.record.customer?.name) })
          : t('create.messages.submitError'),
      onDone: succeed,
      onFailed: tellRefusal,
    })
  }

  function handleSubmit() {
    const draft = useAppointmentDraftStore.getState()
    if (!isAppointmentDraftReady(draft)) {
      return fail({ submitError: t('create.messages.validationError') })
    }
    // The warning needs a known balance, a customer with a phone number and no credits. While the
    // balance is still loading, the booking goes ahead without it.
    const isSmsMissing = smsBalance && draft.customer?.phone.trim() && !hasSmsCredits(smsBalance)
    if (!isSmsMissing) return executeCreateAppointment()
    setSubmission({ step: 'idle' })
    setSmsWarningDrawerOpen(true)
  }

  // Sets the day along with the slot, since the suggestion may fall on another day than the one on
  // screen. An unreadable date leaves the draft as it is and just clears the failure.
  function applySchedulingConflictSuggestion(startAt: string) {
    const start = new Date(startAt)
    if (!Number.isNaN(start.getTime())) {
      useAppointmentDraftStore.getState().setScheduleSelection(toGregorianDateKey(start), startAt)
    }
    setSubmission({ step: 'idle' })
  }

  return {
    isSubmitting: submission.step === 'sending',
    submission,
    smsWarningDrawerOpen,
    setSmsWarningDrawerOpen,
    executeCreateAppointment,
    handleSubmit,
    applySchedulingConflictSuggestion,
  }
}

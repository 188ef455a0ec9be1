import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation, useNavigate, useNavigationType, useSearchParams } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { isRecord } from '@/shared/record'
import { LateSheet } from '@/shell/page/LateSheet'
import { setBookAppointmentTourSignal } from '@/shell/tours/tour-signals'
import { Container } from '@/ui/Container'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { buildAppointmentCreatePath, parseAppointmentCreateParams } from '../create-paths'
import { type AppointmentDraft, useAppointmentDraftStore } from './appointment-draft.store'
import { usePrefetchBookingData } from './booking-data'
import { CustomerSection } from './customer/CustomerSection'
import { NotesSection } from './NotesSection'
import { BookActionBar } from './sending/BookActionBar'
import { SubmitFeedbackCards } from './sending/SubmitFeedbackCards'
import { useAppointmentSubmit } from './sending/use-appointment-submit'
import { CreateFormNotices } from './services/CreateFormNotices'
import { ServiceCartSection } from './services/ServiceCartSection'
import { type ServiceCart, useAppointmentServiceCart } from './services/use-appointment-service-cart'
import { useCreateMaintenanceSuggestions } from './services/use-create-maintenance-suggestions'
import { DateTimeSection } from './time/DateTimeSection'
import { useAppointmentCreatePrefill } from './use-appointment-create-prefill'

const loadSmsWarning = () => import('./sending/SmsBalanceWarningDrawer')

/** Another booking on the same page: the mark in the history entry tells it from the one before, also on the way back. */
const readBookingMark = (state: unknown): string => (isRecord(state) ? String(state.booking ?? '') : '')

export function AppointmentCreatePage() {
  const mark = readBookingMark(useLocation().state)
  const isWayBack = useNavigationType() === 'POP'
  // The drafts of those that wait while what they couldn't take is booked as a visit of its own. A step back finds them.
  const [waiting] = useState(() => new Map<string, AppointmentDraft>())
  return (
    <OwnDraft key={mark} former={isWayBack ? waiting.get(mark) : undefined}>
      <AppointmentCreateScreen
        isSeparate={mark !== ''}
        onLeave={() => waiting.set(mark, useAppointmentDraftStore.getState())}
      />
    </OwnDraft>
  )
}

/** The draft outlives its page, so each booking begins with a new one, or with its former one, and leaves none behind. */
function OwnDraft({ former, children }: { former: AppointmentDraft | undefined; children: ReactNode }) {
  const [isReady, setIsReady] = useState(false)
  const begin = useEffectEvent(() => {
    useAppointmentDraftStore.getState().reset()
    if (former) useAppointmentDraftStore.setState(former)
    setIsReady(true)
  })
  useLayoutEffect(() => {
    begin()
    return useAppointmentDraftStore.getState().reset
  }, [])
  return isReady && children
}

/** Tells the booking tour what there is to explain. */
function useBookingTour(businessId: string, { personnelListSettled: isReady, hasMultiplePersonnel }: ServiceCart) {
  useEffect(() => {
    setBookAppointmentTourSignal({
      businessId,
      hasMultiplePersonnel: isReady && hasMultiplePersonnel,
      isReady,
    })
  }, [businessId, isReady, hasMultiplePersonnel])
}

interface AppointmentCreateScreenProps {
  /** A visit of its own for what another booking couldn't take, which goes on after this one. */
  isSeparate: boolean
  /** She will come back to this booking. */
  onLeave: () => void
}

function AppointmentCreateScreen({ isSeparate, onLeave }: AppointmentCreateScreenProps) {
  const navigate = useNavigate()
  const { state } = useLocation()
  const params = parseAppointmentCreateParams(useSearchParams()[0])
  const businessId = useBusinessId()
  const draftCustomerId = useAppointmentDraftStore((draft) => draft.customer?.id.trim())
  const customerId = draftCustomerId || params.customerId

  usePrefetchBookingData(businessId)
  const cart = useAppointmentServiceCart(businessId)
  const coming = useAppointmentCreatePrefill(businessId, params, cart)
  useBookingTour(businessId, cart)
  const suggestions = useCreateMaintenanceSuggestions(businessId, customerId, cart)

  const bookSeparate = async (refusedServiceId: string) => {
    const { selectedDate: date, services } = useAppointmentDraftStore.getState()
    const separate = buildAppointmentCreatePath({ customerId, date: params.date, prefillServiceId: refusedServiceId })
    const wayBack = buildAppointmentCreatePath({ customerId, date, prefillServiceId: services[0]?.id })
    onLeave()
    // After a reload the address alone tells what was chosen here.
    await navigate(wayBack, { replace: true, state })
    await navigate(separate, { state: { booking: Date.now() } })
  }

  return (
    <BookingFrame businessId={businessId} cart={cart} isSeparate={isSeparate}>
      <CreateFormNotices cart={cart} />
      <Section flush>
        {/* At a desk, who and what stand beside when. */}
        <div className="lg:grid lg:grid-cols-2 lg:grid-rows-[auto_1fr]">
          <div className="min-w-0">
            <CustomerSection businessId={businessId} isComing={coming.customer} />
            <ServiceCartSection
              cart={cart}
              isComing={coming.service}
              maintenanceSuggestions={suggestions.maintenanceSuggestions}
              onAddMaintenanceSuggestion={suggestions.handleAddMaintenanceSuggestion}
              onBookSeparate={bookSeparate}
            />
          </div>
          <div className="min-w-0 border-hairline border-t lg:row-span-2 lg:border-s lg:border-t-0">
            <DateTimeSection businessId={businessId} cart={cart} />
          </div>
          <div className="min-w-0 border-hairline border-t">
            <NotesSection />
          </div>
        </div>
      </Section>
    </BookingFrame>
  )
}

interface BookingFrameProps {
  businessId: string
  cart: ServiceCart
  isSeparate: boolean
  children: ReactNode
}

/** Sending is kept around the form, so that its button answers without the whole form being drawn anew. */
function BookingFrame({ businessId, cart, isSeparate, children }: BookingFrameProps) {
  const { t } = useTranslation('appointments')
  const submit = useAppointmentSubmit({ businessId, isSeparate, ...cart })
  return (
    <Container role="region" aria-label={t('create.title')} className="pb-0">
      <PageContent className="gap-3">
        {children}
        {submit.submission.step === 'failed' && (
          <SubmitFeedbackCards
            failure={submit.submission.failure}
            onApplyConflictSuggestion={submit.applySchedulingConflictSuggestion}
          />
        )}
      </PageContent>
      <BookActionBar isSubmitting={submit.isSubmitting} onSubmit={submit.handleSubmit} />
      <LateSheet load={loadSmsWarning} open={submit.smsWarningDrawerOpen} onOpenChange={submit.setSmsWarningDrawerOpen}>
        {({ SmsBalanceWarningDrawer }, sheet) => (
          <SmsBalanceWarningDrawer
            {...sheet}
            loading={submit.isSubmitting}
            onConfirm={submit.executeCreateAppointment}
          />
        )}
      </LateSheet>
    </Container>
  )
}

/*
 * Shows the page of one customer, found by the id in the route. CustomerDetailPage asks for her
 * record, tells the tour what is ready and permitted, and leaves loading, failure and absence to
 * Loaded; CustomerProfile draws the sections once she is there. The view of her appointments is
 * held in CustomerProfile, because both the stats card and the appointments section change it.
 */
import { useQuery } from '@tanstack/react-query'
import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useParams } from 'react-router'
import { buildAppointmentCreatePath } from '@/appointments/create-paths'
import { canCreateAppointment } from '@/appointments/visit/appointment-status-transitions'
import { useMaintenanceSuggestionsQuery } from '@/appointments/visit-data/maintenance-suggestions.query'
import { getReadState } from '@/session/read-state'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import { Loaded } from '@/shell/page/Loaded'
import { setCustomerProfileTourSignal, useTourSignal } from '@/shell/tours/tour-signals'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { PageContent } from '@/ui/screens/PageContent'
import { PageStateScreen } from '@/ui/screens/StateScreen'
import { SteadyPlace } from '@/ui/screens/SteadyPlace'
import { CUSTOMER_PATHS } from '../customer-paths'
import { CustomerFeedbackSectionFrame } from '../feedback/ratings/CustomerFeedbackSection'
import { CustomerProfileHero, CustomerStatsCard } from './CustomerProfileHero'
import { CustomerProfileSkeleton } from './CustomerProfilePlaceholder'
import { CustomerRemoveSection } from './CustomerRemoveSection'
import { customerQuery } from './customer.query'
import { CustomerInfoSections } from './details/CustomerInfoSections'
import { CustomerVipSection } from './details/CustomerVipSection'
import { ProfilePayments } from './ProfilePayments'
import { type AppointmentsView, CustomerAppointmentsSection } from './visits/CustomerAppointmentsSection'
import { CustomerMaintenanceSuggestions } from './visits/CustomerMaintenanceSuggestions'

/**
 * Read by the page for the tour and by the profile for its sections, so both judge by the same
 * permissions.
 */
function useProfileRights() {
  const { hasPermission } = usePermissions()
  return {
    canBook: canCreateAppointment(hasPermission),
    canEdit: hasPermission(PERMISSIONS.CUSTOMER_UPDATE),
    canRemove: hasPermission(PERMISSIONS.CUSTOMER_DELETE),
  }
}

/** One customer: who she is, what falls due, and her visits. */
export function CustomerDetailPage() {
  const { t } = useTranslation('customers')
  const businessId = useBusinessId()
  const { canBook, canEdit } = useProfileRights()
  // The type allows a missing parameter; the empty default keeps the id a string for the queries
  // below.
  const { customerId = '' } = useParams()
  const customer = useQuery(customerQuery(businessId, customerId))
  // Asked for together with her, so that they seldom come late and push what stands below them.
  useMaintenanceSuggestionsQuery(businessId, customerId)
  // Her record alone decides this; the suggestions may still be on their way when the page counts
  // as ready.
  const isReady = getReadState([customer], { notFound: true }) === 'ready'
  // The VIP section is drawn under canEdit, so the tour is told the same right. If that condition
  // changes, this one has to follow, or the tour and the page would disagree.
  useTourSignal(setCustomerProfileTourSignal, { businessId, isReady, canBook, canEditVip: canEdit })
  // Keyed by her id, the profile is built anew when the route moves to another customer, so a
  // filter or page number chosen for one does not carry over to the next.
  return (
    <Loaded
      query={customer}
      size="page"
      placeholder={<CustomerProfileSkeleton />}
      failure={{ title: t('loadError') }}
      notFound={<CustomerNotFound />}
    >
      {(found) => <CustomerProfile key={found.id} customer={found} />}
    </Loaded>
  )
}

function CustomerProfile({ customer }: { customer: Customer }) {
  const { canBook, canEdit, canRemove } = useProfileRights()
  // Filter and page are replaced together. A page number belongs to its filter: page 3 of one list
  // may not exist in another.
  const [view, setView] = useState<AppointmentsView>({ filter: 'upcoming', page: 1 })
  // Null stands for no right to book. The stats card and the appointments section get the same
  // value, so neither has to ask for permissions itself.
  const bookPath = canBook ? buildAppointmentCreatePath({ customerId: customer.id }) : null
  // A choice in the stats card starts at page 1 and sets scrolls, which the initial view lacks, so
  // opening the profile does not ask for scrolling. The VIP and remove sections are left out
  // entirely without their rights, while the info sections stay and are told by canEdit whether
  // she may be changed.
  return (
    <Container>
      <PageContent>
        <div className="flex flex-col gap-4">
          <CustomerProfileHero customer={customer} />
          <CustomerStatsCard
            stats={customer.stats}
            bookPath={bookPath}
            onShow={(filter) => setView({ filter, page: 1, scrolls: true })}
          />
        </div>
        <CustomerMaintenanceSuggestions customerId={customer.id} />
        <SteadyPlace>
          <PageContent>
            {canEdit && <CustomerVipSection customer={customer} />}
            <CustomerInfoSections customer={customer} canEdit={canEdit} />
            <CustomerFeedbackSectionFrame customerId={customer.id} />
            <CustomerAppointmentsSection
              customerId={customer.id}
              view={view}
              onViewChange={setView}
              bookPath={bookPath}
            />
            <ProfilePayments customerId={customer.id} />
            {canRemove && <CustomerRemoveSection customer={customer} />}
          </PageContent>
        </SteadyPlace>
      </PageContent>
    </Container>
  )
}

/**
 * Given to Loaded for a customer who does not exist, apart from the failure title for a load that
 * went wrong. Trying again would not help here, so the way on is a link to the customers' hub.
 */
function CustomerNotFound() {
  const { t } = useTranslation('customers')
  return (
    <PageStateScreen variant="not-found" title={t('notFound')} description={t('notFoundDescription')}>
      <Button variant="outline" asChild>
        <Link to={CUSTOMER_PATHS.hub}>
          <ChevronRight aria-hidden />
          {t('backToList')}
        </Link>
      </Button>
    </PageStateScreen>
  )
}

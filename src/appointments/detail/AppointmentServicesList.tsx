/*
 * Lists the services booked for a visit, each with its duration and price, and closes with the
 * totals of both. For a completed visit it also asks for the customer's maintenance suggestions
 * and puts the matching one beneath its service. Suggestions are joined to services by
 * baseServiceId; the totals come from the booked services alone.
 */
import { Scissors } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { formatPrice } from '@/shared/money'
import { formatDuration } from '@/shared/time/duration'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { isAppointmentCompleted } from '../visit/appointment-status'
import { getBookedServices, getServiceMinutes } from '../visit/visit-segments'
import { useMaintenanceSuggestionsQuery } from '../visit-data/maintenance-suggestions.query'
import { MaintenanceSuggestionBlock } from './MaintenanceSuggestionBlock'
import { getVisitTotals } from './visit-totals'

interface AppointmentServicesListProps {
  appointment: Appointment
  /**
   * Only decides whether a suggestion offers its booking link; the list itself looks the same
   * without it.
   */
  hasCreatePermission: boolean
}

/** What is done at the visit and, once it was, when each service is due again. */
export function AppointmentServicesList({ appointment, hasCreatePermission }: AppointmentServicesListProps) {
  const { t } = useTranslation('appointments')
  const businessId = useBusinessId()
  // A visit may have no customer; the empty id then goes to both the query and the suggestion
  // block.
  const customerId = appointment.customer?.id ?? ''
  const isCompleted = isAppointmentCompleted(appointment)
  const { data = [] } = useMaintenanceSuggestionsQuery(businessId, customerId, { enabled: isCompleted })
  // They may still be there from another visit of the same customer.
  const suggestions = isCompleted ? data : []
  const services = getBookedServices(appointment)
  // Two services of 30 and 45 minutes, priced 200,000 and null, come to 75 minutes and 200,000, as
  // a missing price counts as zero here and in the rows.
  const totals = getVisitTotals(services)
  // Has to stay below the hooks, which must run in the same order at every render.
  if (services.length === 0) return null
  return (
    <Section flush>
      <ActionList
        items={services}
        showDividers
        getKey={({ id }, index) => `${id}-${index}`}
        renderItem={(service) => {
          // When several suggestions name the same service, the last in the list wins. A service
          // booked twice shows the same suggestion under both rows, and the index in the key keeps
          // those rows apart.
          const suggestion = suggestions.findLast(({ baseServiceId }) => baseServiceId === service.id)
          return (
            <>
              <ActionListItem
                grouped
                leadingIcon={<Scissors aria-hidden />}
                leadingIconColor="primary"
                title={service.name}
                titleClassName="line-clamp-2"
                subtitle={`${formatDuration(getServiceMinutes(service))} · ${formatPrice(service.price ?? 0)}`}
              />
              {suggestion && (
                <MaintenanceSuggestionBlock
                  suggestion={suggestion}
                  customerId={customerId}
                  canBook={hasCreatePermission}
                />
              )}
            </>
          )
        }}
      />
      <div className="mx-card flex flex-wrap justify-between gap-x-4 border-hairline border-t py-3 text-caption">
        <span className="text-ink-3">{`${t('detail.stats.totalDuration')} · ${t('detail.stats.totalAmount')}`}</span>
        <span className="font-semibold text-ink">
          {`${formatDuration(totals.duration)} · ${formatPrice(totals.price)}`}
        </span>
      </div>
    </Section>
  )
}

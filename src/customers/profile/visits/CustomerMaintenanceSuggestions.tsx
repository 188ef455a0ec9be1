import { ChevronLeft, Timer } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { buildMaintenanceSuggestionBookingPath } from '@/appointments/create-paths'
import { getMaintenanceSuggestionStatus, sortMaintenanceSuggestions } from '@/appointments/visit/appointment-status'
import { useMaintenanceSuggestionsQuery } from '@/appointments/visit-data/maintenance-suggestions.query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { MaintenanceSuggestion } from '@/shared/lib/api/openapi/records/services'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { formatMaintenanceSuggestionSubtitle } from './customer-appointments'

/** Her follow-ups, the due ones first. Only who may book is told of them. */
export function CustomerMaintenanceSuggestions({ customerId }: { customerId: string }) {
  const { t } = useTranslation('customers')
  const { data = [], isEnabled } = useMaintenanceSuggestionsQuery(useBusinessId(), customerId)
  if (!isEnabled || data.length === 0) return null
  return (
    <LabeledGroup label={t('detail.maintenanceSuggestions.title')}>
      <Section flush>
        <ActionList
          showDividers
          size="sm"
          items={sortMaintenanceSuggestions(data)}
          getKey={({ baseServiceId, serviceId }) => `${baseServiceId} ${serviceId}`}
          renderItem={(suggestion) => (
            <CustomerMaintenanceSuggestionRow suggestion={suggestion} customerId={customerId} />
          )}
        />
      </Section>
    </LabeledGroup>
  )
}

interface RowProps {
  suggestion: MaintenanceSuggestion
  customerId: string
}

function CustomerMaintenanceSuggestionRow({ suggestion, customerId }: RowProps) {
  const navigate = useNavigate()
  const status = getMaintenanceSuggestionStatus(suggestion)
  const booking = status !== 'booked' && {
    trailingIcon: <ChevronLeft aria-hidden />,
    onClick: () => navigate(buildMaintenanceSuggestionBookingPath(suggestion, customerId)),
  }
  return (
    <ActionListItem
      grouped
      title={suggestion.maintenanceServiceName}
      subtitle={formatMaintenanceSuggestionSubtitle(suggestion)}
      leadingIcon={<Timer aria-hidden />}
      leadingIconColor={status === 'due' ? 'gold' : 'neutral'}
      {...booking}
    />
  )
}

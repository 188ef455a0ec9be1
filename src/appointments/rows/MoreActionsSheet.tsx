/*
 * Lists what may be done with one visit: call the customer, move the visit or cancel it.
 * Permissions and the visit decide which entries appear, and each entry closes the sheet before it
 * acts. Moving is handed back to the page, while cancelling leads to the visit's own page.
 */
import { CalendarClock, CalendarX2, Phone } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { isPresent } from '@/session/query-helpers'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { callCustomer } from '@/shared/device/phone-link'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { getAllowedAppointmentActions } from '../visit/appointment-status-transitions'
import { getCustomerLabel } from '../visit/customer-name'
import type { PageActions } from './AppointmentSchedule'

interface MoreActionsSheetProps extends Pick<PageActions, 'requestReschedule'> {
  appointment: Appointment
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** What a row's three dots open. */
export function MoreActionsSheet({ appointment, requestReschedule, ...sheet }: MoreActionsSheetProps) {
  const { t } = useTranslation('appointments')
  const navigate = useNavigate()
  const { hasPermission } = usePermissions()
  const allowed = getAllowedAppointmentActions(appointment, { hasPermission })
  // Kept in a constant so that the check below still holds inside the later callback.
  const phone = appointment.customer?.phone
  // Closing comes first, so the sheet is already told to go when the action opens something else
  // or leaves the page.
  const closeAnd = (action: () => void) => () => {
    sheet.onOpenChange(false)
    action()
  }
  // Entries that do not apply become null and are filtered out below, which keeps the order fixed.
  // Calling needs both the permission and a phone number.
  const actions = [
    allowed.has('call_customer') && phone
      ? { label: t('reschedule.call'), icon: Phone, onPress: closeAnd(() => callCustomer(phone)) }
      : null,
    allowed.has('reschedule')
      ? { label: t('row.edit'), icon: CalendarClock, onPress: closeAnd(() => requestReschedule(appointment)) }
      : null,
    // Asked about on the visit's own page, which shows what would be cancelled.
    allowed.has('cancel')
      ? {
          label: t('row.cancel'),
          icon: CalendarX2,
          isDestructive: true,
          onPress: closeAnd(() => navigate(`/appointments/${appointment.id}?action=cancel`)),
        }
      : null,
  ]
  return (
    <ActionSheet
      {...sheet}
      title={t('row.moreActions')}
      description={getCustomerLabel(appointment.customer?.name)}
      actions={actions.filter(isPresent)}
    />
  )
}

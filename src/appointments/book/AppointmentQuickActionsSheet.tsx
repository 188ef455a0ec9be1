/*
 * Shows what can be done with one visit: open it, move it, call the customer or open the
 * customer's page. The list is built anew on each render from the visit and the user's
 * permissions, and what does not apply drops out. Moving is not done here: the entry leads to the
 * visit's page with `action=reschedule` in the address. `AppointmentsHomePage` loads this
 * component late and hands it `open` and `onOpenChange`.
 */
import { CalendarClock, FileText, Phone, UserRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { isPresent } from '@/session/query-helpers'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { callCustomer } from '@/shared/device/phone-link'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { getAllowedAppointmentActions } from '../visit/appointment-status-transitions'
import { getCustomerLabel } from '../visit/customer-name'

interface AppointmentQuickActionsSheetProps {
  appointment: Appointment
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function AppointmentQuickActionsSheet({ appointment, ...sheet }: AppointmentQuickActionsSheetProps) {
  const { t } = useTranslation('appointments')
  const navigate = useNavigate()
  const { hasPermission } = usePermissions()
  const { id, customer, scheduledDate } = appointment
  const phone = customer?.phone
  // Returns the press handler and does not navigate itself, so it can be called while the list is
  // built. The sheet is told to close before the page changes.
  const goTo = (path: string) => () => {
    sheet.onOpenChange(false)
    navigate(path)
  }
  // An entry that does not apply is `null` and is filtered out below, which keeps the order fixed:
  // a visit without a phone number simply lacks the third entry.
  const actions = [
    { label: t('reschedule.viewDetails'), icon: FileText, onPress: goTo(`/appointments/${id}`) },
    getAllowedAppointmentActions(appointment, { hasPermission }).has('reschedule')
      ? {
          label: t('reschedule.reschedule'),
          icon: CalendarClock,
          onPress: goTo(`/appointments/${id}?action=reschedule`),
        }
      : null,
    phone ? { label: t('reschedule.callCustomer'), icon: Phone, onPress: () => callCustomer(phone) } : null,
    customer?.id && hasPermission(PERMISSIONS.CUSTOMER_READ)
      ? { label: t('reschedule.viewCustomer'), icon: UserRound, onPress: goTo(`/customers/${customer.id}`) }
      : null,
  ]
  return (
    <ActionSheet
      {...sheet}
      title={getCustomerLabel(customer?.name)}
      description={formatPersianDate(scheduledDate, 'dddd D MMMM - HH:mm')}
      actions={actions.filter(isPresent)}
    />
  )
}

/*
 * Lets the rows of a list call their page's actions through a context, without passing callbacks
 * down through every level. The provider hands out one unchanging object whose methods look up the
 * newest callbacks in a ref. It also draws the single sheet of further actions, for whichever
 * appointment a row last asked about. The sheet's choices lead back to the same page callbacks or
 * start a call.
 */
import { CalendarClock, CalendarX2, Phone } from 'lucide-react'
import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { usePermissions } from '@/session/PermissionsContext'
import { isPresent } from '@/session/query-helpers'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { ActionSheet } from './ActionSheet'
import { getAllowedAppointmentActions } from './appointment-status-transitions'
import { callCustomer } from './call-customer'
import { useSheetSubject } from './use-sheet-subject'

interface PageActions {
  openAppointment: (appointment: Appointment) => void
  requestReschedule: (appointment: Appointment) => void
}

interface AppointmentSchedule extends PageActions {
  /** Opens what a row's three dots promise. */
  showMoreActions: (appointment: Appointment) => void
}

/**
 * Null stands for "no provider above"; useAppointmentSchedule turns it into an error.
 */
const ScheduleContext = createContext<AppointmentSchedule | null>(null)

/** Through this the rows of a list ask their page to act. They share one sheet, for a busy week has 200 of them. */
export function AppointmentScheduleProvider({ children, ...actions }: PageActions & { children: ReactNode }) {
  const { subject, isOpen, setIsOpen, show } = useSheetSubject<Appointment>()
  // Filled at once, so that a call made before the first effect has run finds its callbacks too.
  const latest = useRef({ ...actions, showMoreActions: show })
  // Without a dependency list this runs after every commit. If the page passes a new
  // openAppointment on its second drawing, rows still holding the first schedule object reach the
  // new one.
  useEffect(() => {
    latest.current = { ...actions, showMoreActions: show }
  })
  // One object for good: a sheet that opens must not draw every row anew.
  const [schedule] = useState<AppointmentSchedule>(() => ({
    // The ref has to be read inside the call: handing over latest.current.openAppointment itself
    // would keep the first drawing's callback for good.
    openAppointment: (appointment) => latest.current.openAppointment(appointment),
    requestReschedule: (appointment) => latest.current.requestReschedule(appointment),
    showMoreActions: (appointment) => latest.current.showMoreActions(appointment),
  }))
  // The sheet is drawn as long as there is a subject, and isOpen is passed separately, so closing
  // it does not by itself remove it.
  return (
    <ScheduleContext value={schedule}>
      {children}
      {subject && <MoreActionsSheet {...actions} appointment={subject} open={isOpen} onOpenChange={setIsOpen} />}
    </ScheduleContext>
  )
}

export function useAppointmentSchedule(): AppointmentSchedule {
  const schedule = useContext(ScheduleContext)
  if (!schedule) throw new Error('useAppointmentSchedule must be used within AppointmentScheduleProvider')
  return schedule
}

interface MoreActionsSheetProps extends PageActions {
  appointment: Appointment
  open: boolean
  onOpenChange: (open: boolean) => void
}

function MoreActionsSheet({ appointment, openAppointment, requestReschedule, ...sheet }: MoreActionsSheetProps) {
  const { t } = useTranslation('appointments')
  const { hasPermission } = usePermissions()
  const allowed = getAllowedAppointmentActions(appointment, { hasPermission })
  const phone = appointment.customer?.phone
  // Returns a handler and runs nothing yet. On a press the sheet is told to close first, so that
  // it is not left open over what the action brings up.
  const closeAnd = (action: () => void) => () => {
    sheet.onOpenChange(false)
    action()
  }
  // Each place holds an action or null, which keeps the order fixed. If only rescheduling is
  // allowed, the list is null, edit, null, and the sheet gets one entry. Calling also needs a
  // phone number, whatever the permissions say.
  const actions = [
    allowed.has('call_customer') && phone
      ? { label: t('reschedule.call'), icon: Phone, onPress: closeAnd(() => callCustomer(phone)) }
      : null,
    allowed.has('reschedule')
      ? { label: t('row.edit'), icon: CalendarClock, onPress: closeAnd(() => requestReschedule(appointment)) }
      : null,
    // The visit's own page asks once more before it is cancelled.
    allowed.has('cancel')
      ? {
          label: t('row.cancel'),
          icon: CalendarX2,
          isDestructive: true,
          onPress: closeAnd(() => openAppointment(appointment)),
        }
      : null,
  ]
  return <ActionSheet {...sheet} title={t('row.moreActions')} actions={actions.filter(isPresent)} />
}

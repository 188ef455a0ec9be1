import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { LateSheet } from '@/shell/page/LateSheet'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'

const loadSheet = () => import('./MoreActionsSheet')

export interface PageActions {
  openAppointment: (appointment: Appointment) => void
  requestReschedule: (appointment: Appointment) => void
}

interface AppointmentSchedule extends PageActions {
  /** Opens what a row's three dots promise. */
  showMoreActions: (appointment: Appointment) => void
}

const ScheduleContext = createContext<AppointmentSchedule | null>(null)

/** Through this the rows of a list ask their page to act. They share one sheet, for a busy week has 200 of them. */
export function AppointmentScheduleProvider({ children, ...actions }: PageActions & { children: ReactNode }) {
  const { subject, isOpen, setIsOpen, show } = useSheetSubject<Appointment>()
  const latest = useRef({ ...actions, showMoreActions: show })
  useEffect(() => {
    latest.current = { ...actions, showMoreActions: show }
  })
  // One object for good: a sheet that opens must not draw every row anew.
  const [schedule] = useState<AppointmentSchedule>(() => ({
    openAppointment: (appointment) => latest.current.openAppointment(appointment),
    requestReschedule: (appointment) => latest.current.requestReschedule(appointment),
    showMoreActions: (appointment) => latest.current.showMoreActions(appointment),
  }))
  return (
    <ScheduleContext value={schedule}>
      {children}
      <LateSheet load={loadSheet} open={isOpen} onOpenChange={setIsOpen}>
        {({ MoreActionsSheet }, sheet) =>
          subject && <MoreActionsSheet {...sheet} appointment={subject} requestReschedule={actions.requestReschedule} />
        }
      </LateSheet>
    </ScheduleContext>
  )
}

export function useAppointmentSchedule(): AppointmentSchedule {
  const schedule = useContext(ScheduleContext)
  if (!schedule) throw new Error('useAppointmentSchedule must be used within AppointmentScheduleProvider')
  return schedule
}

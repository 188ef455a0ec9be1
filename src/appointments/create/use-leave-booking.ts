import { useLocation, useNavigate } from 'react-router'
import { buildAppointmentCreatePath } from '../create-paths'
import { useAppointmentDraftStore } from './appointment-draft.store'

/** Opens another page. Whichever way leads back, it finds the customer, the day and the first service chosen. */
export function useLeaveBooking() {
  const navigate = useNavigate()
  const { state } = useLocation()
  return async (toPath: (wayBack: string) => string) => {
    const { customer, selectedDate: date, services } = useAppointmentDraftStore.getState()
    const wayBack = buildAppointmentCreatePath({ customerId: customer?.id, date, prefillServiceId: services[0]?.id })
    // The next page's way back reads this address, so it has to be there first.
    await navigate(wayBack, { replace: true, state, flushSync: true })
    await navigate(toPath(wayBack))
  }
}

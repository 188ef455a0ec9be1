import { useLocation, useNavigate } from 'react-router'
import { buildAppointmentCreatePath } from '../create-paths'
import { useAppointmentDraftStore } from './appointment-draft.store'

/** Opens another page. Whichever way leads back, it finds the customer, the day and a lone service chosen. */
export function useLeaveBooking() {
  const navigate = useNavigate()
  const { state } = useLocation()
  return async (toPath: (wayBack: string) => string) => {
    const { customer, selectedDate: date, services } = useAppointmentDraftStore.getState()
    // The address has room for one service: of several, it would bring back a visit that is too short.
    const prefillServiceId = services.length === 1 ? services[0]?.id : null
    const wayBack = buildAppointmentCreatePath({ customerId: customer?.id, date, prefillServiceId })
    // The next page's way back reads this address, so it has to be there first.
    await navigate(wayBack, { replace: true, state, flushSync: true })
    await navigate(toPath(wayBack))
  }
}

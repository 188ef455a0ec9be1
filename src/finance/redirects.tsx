import { Navigate, useParams } from 'react-router'
import { visitInvoicePath } from './data/paths'

// Old addresses that links and home screens still hold. "Back" skips them.

export function FinanceAppointmentsRedirect() {
  return <Navigate replace to="/appointments" />
}

export function FinanceAppointmentFactorRedirect() {
  const { appointmentId } = useParams()
  return <Navigate replace to={appointmentId ? visitInvoicePath(appointmentId) : '/appointments'} />
}

import { Navigate, useSearchParams } from 'react-router'
import { buildAppointmentCreatePath, buildLegacyMaintenanceCreatePath } from './create-paths'

// Old addresses that links, messages and home screens still hold. "Back" skips them.

export function AppointmentV2Redirect() {
  return <Navigate replace to={buildAppointmentCreatePath()} />
}

export function LegacyMaintenanceCreateRedirect() {
  const [query] = useSearchParams()
  return <Navigate replace to={buildLegacyMaintenanceCreatePath(query)} />
}

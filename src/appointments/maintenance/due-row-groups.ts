import type { MaintenanceDueRow } from '@/shared/lib/api/openapi/records/services'
import type { ActionListGroup } from '@/ui/lists/ActionList'

type GroupId = 'due' | 'booked'

/** Whoever still has to be called comes first. Headings are only needed where booked rows were asked for as well. */
export function groupMaintenanceDueRows(
  items: readonly MaintenanceDueRow[],
  includeBooked: boolean,
  getLabel: (id: GroupId) => string,
): ActionListGroup<MaintenanceDueRow>[] {
  const isBooked = ({ hasFutureMaintenanceAppointment }: MaintenanceDueRow) => hasFutureMaintenanceAppointment
  const groups = includeBooked
    ? [
        { id: 'due', label: getLabel('due'), items: items.filter((row) => !isBooked(row)) },
        { id: 'booked', label: getLabel('booked'), items: items.filter(isBooked) },
      ]
    : [{ id: 'due', items }]
  return groups.filter((group) => group.items.length > 0)
}

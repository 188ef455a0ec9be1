import { ChevronLeft, Phone, Timer } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { getPhoneLink } from '@/shared/device/phone-link'
import { toPersianDigits } from '@/shared/digits'
import type { MaintenanceDueRow } from '@/shared/lib/api/openapi/records/services'
import { Button } from '@/ui/Button'
import { ActionListItem } from '@/ui/lists/ActionList'
import { buildMaintenanceCreatePath } from '../create-paths'
import { getCustomerLabel } from '../visit/customer-name'

interface MaintenanceDueListRowProps {
  row: MaintenanceDueRow
  canBook: boolean
}

/** Pressed, it books the follow-up; where that is done already or not allowed, it opens the customer, if that may be seen. */
export function MaintenanceDueListRow({ row, canBook }: MaintenanceDueListRowProps) {
  const { t } = useTranslation('appointments')
  const navigate = useNavigate()
  const canOpenProfile = useHasPermission(PERMISSIONS.CUSTOMER_READ)
  const { customerId, serviceId, maintenanceServiceName, hasFutureMaintenanceAppointment: isBooked } = row
  const phone = row.customerPhone?.trim()
  const overdue = t('maintenance.due.daysOverdue', { count: toPersianDigits(row.daysOverdue) })
  const profile = canOpenProfile ? `/customers/${encodeURIComponent(customerId)}` : null
  const target =
    canBook && !isBooked ? buildMaintenanceCreatePath({ customerId, maintenanceServiceId: serviceId }) : profile
  return (
    <div className="relative">
      <ActionListItem
        grouped
        leadingIcon={<Timer aria-hidden />}
        title={getCustomerLabel(row.customerName)}
        // Where both don't fit, the service's name is cut: the number of days never is.
        subtitle={
          <span className="flex">
            <span className="truncate">{maintenanceServiceName}</span>
            {!isBooked && <span className="shrink-0 whitespace-pre"> · {overdue}</span>}
          </span>
        }
        // Keeps the room in which the phone button stands: a link can't lie inside a button.
        badge={phone && <span className="w-11" />}
        trailingIcon={<ChevronLeft aria-hidden className={target ? undefined : 'invisible'} />}
        onClick={target ? () => void navigate(target) : undefined}
      />
      {phone && (
        <Button variant="ghost" icon asChild className="absolute inset-y-0 end-11.75 my-auto">
          <a href={getPhoneLink(phone)} aria-label={`${t('maintenance.due.call')} ${toPersianDigits(phone)}`}>
            <Phone aria-hidden />
          </a>
        </Button>
      )}
    </div>
  )
}

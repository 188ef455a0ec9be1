/*
 * Puts the payments section on a customer's profile if the finance flag is on and the member holds
 * a fitting right; otherwise it renders nothing.
 */
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { lazyPart } from '@/shell/page/lazy-page'
import { CardSkeleton } from '@/ui/Placeholders'

/**
 * Null with the flag off, so the import is never called and the component below must check before
 * rendering.
 */
const CustomerPaymentsSection = __SALON_FINANCE__
  ? lazyPart(
      () => import('@/finance/customer/CustomerPaymentsSection').then((module) => module.CustomerPaymentsSection),
      <CardSkeleton block="h-28" />,
    )
  : null

/**
 * Any one of these is enough.
 */
const RIGHTS = [
  PERMISSIONS.SALON_FINANCE_INVOICE_MANAGE,
  PERMISSIONS.SALON_FINANCE_REVIEW,
  PERMISSIONS.SALON_FINANCE_REPORT,
]

/** Her payments, where the app has the finance desk and the member may see into it. */
export function ProfilePayments({ customerId }: { customerId: string }) {
  const { hasPermission } = usePermissions()
  if (!CustomerPaymentsSection || !RIGHTS.some(hasPermission)) return null
  return <CustomerPaymentsSection customerId={customerId} />
}

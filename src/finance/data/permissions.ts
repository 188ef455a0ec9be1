/*
 * Turns single permission codes into one object of booleans, from which pure functions decide what
 * a user may open, read or export. The hook supplies the check from the permissions context, while
 * `getFinancePermissions` accepts any such check and so also runs outside React.
 */
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'

export function getFinancePermissions(hasPermission: (code: string) => boolean) {
  return {
    configure: hasPermission(PERMISSIONS.SALON_FINANCE_CONFIGURE),
    invoice: hasPermission(PERMISSIONS.SALON_FINANCE_INVOICE_MANAGE),
    review: hasPermission(PERMISSIONS.SALON_FINANCE_REVIEW),
    payout: hasPermission(PERMISSIONS.SALON_FINANCE_PAYOUT),
    earningsSelf: hasPermission(PERMISSIONS.SALON_FINANCE_EARNINGS_SELF),
    report: hasPermission(PERMISSIONS.SALON_FINANCE_REPORT),
    export: hasPermission(PERMISSIONS.SALON_FINANCE_EXPORT),
    appointmentRead: hasPermission(PERMISSIONS.APPOINTMENT_READ),
    personnelRead: hasPermission(PERMISSIONS.PERSONNEL_READ),
  }
}

export type FinancePermissions = ReturnType<typeof getFinancePermissions>

export const useFinancePermissions = (): FinancePermissions => getFinancePermissions(usePermissions().hasPermission)

/**
 * `export` and `earningsSelf` are left out on purpose of this condition: neither opens the desk by
 * itself.
 */
const hasFinanceDeskAccess = (may: FinancePermissions): boolean =>
  may.configure || may.invoice || may.review || may.payout || may.report

const hasFinanceAccess = (may: FinancePermissions): boolean => hasFinanceDeskAccess(may) || may.earningsSelf

export const canExportFinance = (may: FinancePermissions): boolean => may.export && may.report

export const canReadInvoices = (may: FinancePermissions): boolean => may.invoice || may.review

export const canReadExpenses = (may: FinancePermissions): boolean => may.invoice || may.report

/**
 * Null means that there is no finance page to go to, as for a user with `export` alone.
 * `earningsSelf` alone leads to the earnings page; with `review` added, the desk wins.
 */
export function getFinanceHomePath(may: FinancePermissions): string | null {
  if (!hasFinanceAccess(may)) return null
  return hasFinanceDeskAccess(may) ? '/finance' : '/finance/earnings'
}

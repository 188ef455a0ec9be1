/*
 * Decides which permission a page of the app needs and whether the user may open it. `mayOpen`
 * asks `findRoutePermissionRule` for the rule of a path, which walks an ordered table of patterns
 * and remembers the answer in a map shared by all callers. `hasAnyPermission` then puts the codes
 * of the rule to a test that the caller supplies, so nothing here knows the user. A path without a
 * rule is open to everyone.
 */
import { matchRoutes } from 'react-router'
import { PERMISSIONS, type PermissionCode } from '@/session/workspace/permission-catalogue'

/** One code, or several of which any one suffices. */
type RequiredPermission = PermissionCode | readonly PermissionCode[]

interface RoutePermissionRule {
  pattern: string
  permission: RequiredPermission
}

const P = PERMISSIONS
/**
 * Shared by the three blocked-time patterns, so that they stay alike; holding either code is
 * enough.
 */
const BLOCKED_TIMES = [P.PERSONNEL_UPDATE, P.BLOCKED_TIME_SELF_MANAGE]

/** The first pattern that matches decides, so a named page stands before the one that takes any id. */
const ROUTE_PERMISSIONS: readonly RoutePermissionRule[] = [
  { pattern: '/appointments/create', permission: P.APPOINTMENT_CREATE },
  { pattern: '/appointments/:appointmentId', permission: P.APPOINTMENT_READ },
  { pattern: '/appointments', permission: P.APPOINTMENT_READ },
  { pattern: '/customers/create', permission: P.CUSTOMER_CREATE },
  { pattern: '/customers/:customerId/edit', permission: P.CUSTOMER_UPDATE },
  { pattern: '/customers/sms-campaigns/new', permission: P.SMS_VIEW },
  { pattern: '/customers/sms-campaigns/:campaignId', permission: P.SMS_VIEW },
  { pattern: '/customers/sms-campaigns', permission: P.SMS_VIEW },
  { pattern: '/customers/:customerId', permission: P.CUSTOMER_READ },
  { pattern: '/customers', permission: P.CUSTOMER_READ },
  { pattern: '/reports/income', permission: P.REPORTS_VIEW },
  { pattern: '/reports/services', permission: P.REPORTS_VIEW },
  { pattern: '/reports/customers', permission: P.REPORTS_VIEW },
  { pattern: '/reports/personnel', permission: P.REPORTS_VIEW },
  { pattern: '/reports/appointments', permission: P.REPORTS_VIEW },
  { pattern: '/reports/*', permission: P.REPORTS_VIEW },
  { pattern: '/wallet/invoices/:invoiceId', permission: P.ACCOUNTING_VIEW },
  { pattern: '/wallet/invoices', permission: P.ACCOUNTING_VIEW },
  { pattern: '/wallet', permission: P.ACCOUNTING_VIEW },
  { pattern: '/settings/workspace', permission: P.BUSINESS_SETTINGS_READ },
  { pattern: '/settings/website/publish', permission: P.BUSINESS_SETTINGS_READ },
  { pattern: '/settings/website/booking', permission: P.BUSINESS_SETTINGS_READ },
  { pattern: '/settings/website/appearance', permission: P.BUSINESS_SETTINGS_READ },
  { pattern: '/settings/website', permission: P.BUSINESS_SETTINGS_READ },
  { pattern: '/payment/checkouts/new', permission: P.ACCOUNTING_VIEW },
  { pattern: '/payment/checkouts/return', permission: P.ACCOUNTING_VIEW },
  { pattern: '/payment/result', permission: P.ACCOUNTING_VIEW },
  { pattern: '/settings/sms', permission: P.SMS_VIEW },
  { pattern: '/settings/notifications', permission: P.SMS_VIEW },
  { pattern: '/services/create/custom', permission: P.SERVICE_CREATE },
  { pattern: '/services/create', permission: P.SERVICE_CREATE },
  { pattern: '/services/:serviceId/edit', permission: P.SERVICE_UPDATE },
  { pattern: '/services', permission: P.SERVICE_READ },
  { pattern: '/personnel/invite', permission: [P.PERSONNEL_CREATE, P.STAFF_MANAGE] },
  { pattern: '/personnel/:personnelId/*', permission: P.PERSONNEL_READ },
  { pattern: '/personnel', permission: P.PERSONNEL_READ },
  { pattern: '/blocked-times/create', permission: BLOCKED_TIMES },
  { pattern: '/blocked-times/:blockedTimeId/edit', permission: BLOCKED_TIMES },
  { pattern: '/blocked-times', permission: BLOCKED_TIMES },
]

/**
 * Keeps misses too, as `undefined`; that is why the lookup asks `has` and not whether `get` gave
 * something. The table doesn't change while the app runs, so an answer can't go stale. Permissions
 * stay out of the map and are tested anew with each call.
 */
const foundRules = new Map<string, RoutePermissionRule | undefined>()

/** Matched by the router itself: "/WALLET", "/wallet/" and "/%77allet" all open the wallet. */
export function findRoutePermissionRule(pathname: string): RoutePermissionRule | undefined {
  // The frame asks for the same few paths with every render, and matching takes long on a phone.
  if (!foundRules.has(pathname)) {
    // Each pattern is tried alone, because `matchRoutes` given the whole table would rank the
    // routes itself and the order above would no longer decide. "/customers/create" therefore
    // stops at its own rule and asks for CUSTOMER_CREATE, before ":customerId" is reached.
    foundRules.set(
      pathname,
      ROUTE_PERMISSIONS.find(({ pattern }) => matchRoutes([{ path: pattern }], pathname)),
    )
  }
  return foundRules.get(pathname)
}

/**
 * A single code is tested directly; a list passes at the first code that passes, and an empty list
 * never does.
 */
export function hasAnyPermission(permission: RequiredPermission, test: (code: PermissionCode) => boolean): boolean {
  return typeof permission === 'string' ? test(permission) : permission.some(test)
}

export function mayOpen(path: string, hasPermission: (code: PermissionCode) => boolean): boolean {
  const rule = findRoutePermissionRule(path)
  // "/settings/support" has no rule and so opens without the test being called.
  return !rule || hasAnyPermission(rule.permission, hasPermission)
}

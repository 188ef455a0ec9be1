/*
 * Builds one ready object for each group of operations and hands all of them the same `apiClient`.
 * Screens and other modules import these objects instead of making their own, so the session's
 * handling of requests is set up in one place. The objects are made while the module loads, so
 * `apiClient` has to exist by then: a `./api-client` that imported this module, directly or by a
 * detour, could leave it unset at the first line that uses it.
 */
import {
  AuthIdentityApi,
  AuthOtpApi,
  AuthPasswordApi,
  AuthSessionApi,
  UsersApi,
} from '@/shared/lib/api/openapi/account.operations'
import {
  AppointmentApprovalsApi,
  AppointmentMovesApi,
  AppointmentsApi,
} from '@/shared/lib/api/openapi/appointments.operations'
import { CheckoutApi, InvoicesApi, WalletApi } from '@/shared/lib/api/openapi/billing.operations'
import { BookingSettingsApi, BookingUploadsApi } from '@/shared/lib/api/openapi/booking.operations'
import { BusinessApi } from '@/shared/lib/api/openapi/business.operations'
import { CustomersApi } from '@/shared/lib/api/openapi/customers.operations'
import { FeedbackApi } from '@/shared/lib/api/openapi/feedback.operations'
import { SalonCustomerPaymentsApi, SalonFinanceApi } from '@/shared/lib/api/openapi/finance.operations'
import { PersonnelJoinApi, PublicPersonnelJoinApi } from '@/shared/lib/api/openapi/joins.operations'
import { NotificationsApi } from '@/shared/lib/api/openapi/notifications.operations'
import {
  BusinessPermissionsApi,
  InviteLinksApi,
  MemberPermissionsApi,
  PersonnelApi,
} from '@/shared/lib/api/openapi/personnel.operations'
import { PublicReferralApi, ReferralApi } from '@/shared/lib/api/openapi/referral.operations'
import { ReportsApi } from '@/shared/lib/api/openapi/reports.operations'
import { BlockedTimesApi, WorkingHoursApi } from '@/shared/lib/api/openapi/scheduling.operations'
import { ServiceCatalogApi, ServicesApi } from '@/shared/lib/api/openapi/services.operations'
import { SmsApi, SmsCampaignsApi, SmsEventsApi } from '@/shared/lib/api/openapi/sms.operations'
import { TicketsApi } from '@/shared/lib/api/openapi/tickets.operations'
import { apiClient } from './api-client'

/**
 * What is installed on `apiClient.instance`, an interceptor or a test's adapter, holds for the
 * requests that these objects send through it, whichever group they belong to. An object built on
 * another client would miss all of that.
 */
export const authIdentityApi = new AuthIdentityApi(apiClient)
export const authOtpApi = new AuthOtpApi(apiClient)
export const authPasswordApi = new AuthPasswordApi(apiClient)
/**
 * `query-client.ts` also uses this one to find out whether the service can be reached: it asks for
 * the state of the session without a token, and takes a refusal as a sign of life too. A change to
 * that operation therefore touches the way the app comes back online.
 */
export const authSessionApi = new AuthSessionApi(apiClient)
export const usersApi = new UsersApi(apiClient)
export const businessApi = new BusinessApi(apiClient)
export const notificationsApi = new NotificationsApi(apiClient)
export const ticketsApi = new TicketsApi(apiClient)
export const referralApi = new ReferralApi(apiClient)
export const publicReferralApi = new PublicReferralApi(apiClient)
export const personnelJoinApi = new PersonnelJoinApi(apiClient)
export const publicPersonnelJoinApi = new PublicPersonnelJoinApi(apiClient)
export const appointmentsApi = new AppointmentsApi(apiClient)
export const appointmentApprovalsApi = new AppointmentApprovalsApi(apiClient)
export const appointmentMovesApi = new AppointmentMovesApi(apiClient)
export const blockedTimesApi = new BlockedTimesApi(apiClient)
export const workingHoursApi = new WorkingHoursApi(apiClient)
export const servicesApi = new ServicesApi(apiClient)
export const serviceCatalogApi = new ServiceCatalogApi(apiClient)
export const personnelApi = new PersonnelApi(apiClient)
export const inviteLinksApi = new InviteLinksApi(apiClient)
export const memberPermissionsApi = new MemberPermissionsApi(apiClient)
export const businessPermissionsApi = new BusinessPermissionsApi(apiClient)
export const customersApi = new CustomersApi(apiClient)
export const smsApi = new SmsApi(apiClient)
export const smsCampaignsApi = new SmsCampaignsApi(apiClient)
export const smsEventsApi = new SmsEventsApi(apiClient)
export const feedbackApi = new FeedbackApi(apiClient)
export const reportsApi = new ReportsApi(apiClient)
export const bookingSettingsApi = new BookingSettingsApi(apiClient)
export const bookingUploadsApi = new BookingUploadsApi(apiClient)
export const walletApi = new WalletApi(apiClient)
export const invoicesApi = new InvoicesApi(apiClient)
export const checkoutApi = new CheckoutApi(apiClient)
// The marks let a build without the finance desk drop them.
export const salonFinanceApi = /* @__PURE__ */ new SalonFinanceApi(apiClient)
/**
 * A mark covers just the `new` that follows it, so each further object that a build should be able
 * to drop needs its own. Without it a bundler may have to keep the call, as a constructor could
 * have side effects.
 */
export const salonCustomerPaymentsApi = /* @__PURE__ */ new SalonCustomerPaymentsApi(apiClient)

/*
 * Declares the report calls of one business, each pairing a path under a common prefix with the
 * types of what is sent and what comes back. The reads are GETs whose filters travel in the query;
 * the export is a POST that carries its request as JSON.
 */
import { ApiOperations, data, json, query } from './operation'
import type {
  AppointmentsPeakHoursReport,
  AppointmentsReport,
  CustomerSegmentsReport,
  CustomersReport,
  IncomeReport,
  IncomeServicesReport,
  PersonnelReport,
  ReportExport,
  ReportExportRequest,
  ReportQueryParams,
  TopCustomersReport,
} from './records/reports'

/**
 * `{businessId}` has no dollar sign, so it stays in the finished paths as a literal placeholder.
 */
const reports = '/v1/business/{businessId}/reports'

/**
 * The filter is optional, so the common parameters alone also fit this type.
 */
type ByServices = ReportQueryParams & { serviceIds?: string[] }
type ByPersonnel = ReportQueryParams & { personnelIds?: string[] }

export class ReportsApi extends ApiOperations {
  /**
   * The query type leaves out `groupBy`, which the breakdown by services below takes over
   * unchanged with the other parameters.
   */
  getBusinessIncomeReport = this.operation('GET', `${reports}/income`, query<Omit<ReportQueryParams, 'groupBy'>>(), data<IncomeReport>())
  getBusinessIncomeServicesReport = this.operation('GET', `${reports}/income/services`, query<ReportQueryParams>(), data<IncomeServicesReport>())
  getBusinessCustomersReport = this.operation('GET', `${reports}/customers`, query<ReportQueryParams>(), data<CustomersReport>())
  getBusinessCustomerSegmentsReport = this.operation('GET', `${reports}/customers/segments`, query<ReportQueryParams>(), data<CustomerSegmentsReport>())
  getBusinessTopCustomersReport = this.operation('GET', `${reports}/customers/top-customers`, query<ReportQueryParams>(), data<TopCustomersReport>())
  getBusinessAppointmentsReport = this.operation('GET', `${reports}/appointments`, query<ByServices>(), data<AppointmentsReport>())
  getBusinessAppointmentsAnalyticsReport = this.operation('GET', `${reports}/appointments/peak-hours`, query<ByServices>(), data<AppointmentsPeakHoursReport>())
  getBusinessPersonnelReport = this.operation('GET', `${reports}/personnel`, query<ByPersonnel>(), data<PersonnelReport>())
  exportBusinessReport = this.operation('POST', `${reports}/export`, json<ReportExportRequest>(), data<ReportExport>())
}

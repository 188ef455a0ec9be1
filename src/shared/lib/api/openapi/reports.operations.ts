import type { TimeWindow } from '../../../time-windows'
import { ApiOperations, data, json, query } from './operation'
import type { IncomeReport, PersonnelReport } from './records/reports'

const business = '/v1/business/{businessId}'

export class ReportsApi extends ApiOperations {
  getBusinessIncomeReport = this.operation('GET', `${business}/reports/income`, query<TimeWindow>(), data<IncomeReport>())
  getBusinessIncomeServicesReport = this.operation('GET', `${business}/reports/income/services`, query())
  getBusinessCustomersReport = this.operation('GET', `${business}/reports/customers`, query())
  getBusinessCustomerSegmentsReport = this.operation('GET', `${business}/reports/customers/segments`, query())
  getBusinessTopCustomersReport = this.operation('GET', `${business}/reports/customers/top-customers`, query())
  getBusinessAppointmentsReport = this.operation('GET', `${business}/reports/appointments`, query())
  getBusinessAppointmentsAnalyticsReport = this.operation('GET', `${business}/reports/appointments/peak-hours`, query())
  getBusinessPersonnelReport = this.operation('GET', `${business}/reports/personnel`, query<TimeWindow & { personnelIds: string[] }>(), data<PersonnelReport>())
  exportBusinessReport = this.operation('POST', `${business}/reports/export`, json())
}

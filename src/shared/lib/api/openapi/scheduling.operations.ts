import { ApiOperations, data, json, query } from './operation'
import type { WeekSchedule, WorkingHoursRow } from './records/scheduling'

const business = '/v1/business/{businessId}'

export class BlockedTimesApi extends ApiOperations {
  createBusinessBlockedTime = this.operation('POST', `${business}/blocked-times`, json())
  listBusinessBlockedTimes = this.operation('GET', `${business}/blocked-times`, query())
  listBusinessBlockedTimesByRange = this.operation('GET', `${business}/blocked-times/range`, query())
  getBusinessBlockedTime = this.operation('GET', `${business}/blocked-times/{id}`)
  updateBusinessBlockedTime = this.operation('PATCH', `${business}/blocked-times/{id}`, json())
  deleteBusinessBlockedTime = this.operation('DELETE', `${business}/blocked-times/{id}`)
}

export class WorkingHoursApi extends ApiOperations {
  getBusinessWorkingHours = this.operation('GET', `${business}/working-hours`, data<WorkingHoursRow[]>())
  setBusinessWorkingHours = this.operation('PUT', `${business}/working-hours`, json<WeekSchedule>(), data<WorkingHoursRow[]>())
}

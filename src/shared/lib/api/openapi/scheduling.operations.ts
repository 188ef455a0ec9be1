/*
 * Declares the calls for blocked times and for working hours, both under one business. Blocked
 * times are separate records, changed and deleted by `{id}`, while working hours have no id and
 * are read and written as a week.
 */
import type { BlockedTimeRecurrence } from './enumerations'
import { ApiOperations, data, json, query } from './operation'
import type { BlockedTime, CreateBlockedTimeRequest, UpdateBlockedTimeRequest, WeekSchedule, WorkingHoursRow } from './records/scheduling'

const business = '/v1/business/{businessId}'

export class BlockedTimesApi extends ApiOperations {
  createBusinessBlockedTime = this.operation('POST', `${business}/blocked-times`, json<CreateBlockedTimeRequest>(), data<BlockedTime>())
  listBusinessBlockedTimes = this.operation('GET', `${business}/blocked-times`, query<{ recurrenceMode?: BlockedTimeRecurrence }>(), data<BlockedTime[]>())
  listBusinessBlockedTimesByRange = this.operation('GET', `${business}/blocked-times/range`, query())
  getBusinessBlockedTime = this.operation('GET', `${business}/blocked-times/{id}`, data<BlockedTime>())
  updateBusinessBlockedTime = this.operation('PATCH', `${business}/blocked-times/{id}`, json<UpdateBlockedTimeRequest>(), data<BlockedTime>())
  deleteBusinessBlockedTime = this.operation('DELETE', `${business}/blocked-times/{id}`)
}

export class WorkingHoursApi extends ApiOperations {
  getBusinessWorkingHours = this.operation('GET', `${business}/working-hours`, data<WorkingHoursRow[]>())
  /**
   * The read and the answer are bare rows, but the body wraps them in `schedule`. Send the
   * unchanged days along with the edited ones, since the write replaces the week.
   */
  setBusinessWorkingHours = this.operation('PUT', `${business}/working-hours`, json<WeekSchedule>(), data<WorkingHoursRow[]>())
}

/*
 * Describes the requests of public booking, which name the business by `slug` instead of by id.
 * `query` and `json` are given no record here, so the types check neither the names of query
 * fields nor the shape of bodies and answers.
 */
import { ApiOperations, json, query } from './operation'

export class PublicBookingApi extends ApiOperations {
  getPublicBusinessServices = this.operation('GET', '/v1/public/business/{slug}/services', query())
  getPublicBusinessStaffs = this.operation('GET', '/v1/public/business/{slug}/staffs', query())
  getPublicAvailableSlots = this.operation('GET', '/v1/public/business/{slug}/slots', query())
  getPublicBlockedHours = this.operation('GET', '/v1/public/business/{slug}/blocked-hours', query())
  /**
   * The order of the parts does not matter: the query still travels beside `slug` in the first
   * argument, and the body comes second.
   */
  requestPublicBookingSessionOtp = this.operation('POST', '/v1/public/business/{slug}/session/request', json(), query())
  verifyPublicBookingSession = this.operation('POST', '/v1/public/business/{slug}/session/verify', json())
  getPublicBookingSessionMe = this.operation('GET', '/v1/public/business/{slug}/session/me')
  createPublicBooking = this.operation('POST', '/v1/public/business/{slug}/book', json())
  listPublicTrackReservations = this.operation('GET', '/v1/public/business/{slug}/track')
  /**
   * A POST without a body: options follow the two path fields directly.
   */
  cancelPublicTrackReservation = this.operation('POST', '/v1/public/business/{slug}/track/{appointmentId}/cancel')
  getPublicBusinessBySlug = this.operation('GET', '/v1/public/business/{slug}')
}

import { ApiOperations, form, json } from './operation'

const business = '/v1/business/{businessId}'

export class BookingSettingsApi extends ApiOperations {
  getBusinessBooking = this.operation('GET', `${business}/booking`)
  updateBusinessBooking = this.operation('PATCH', `${business}/booking`)
  updateBusinessBookingSlug = this.operation('PATCH', `${business}/booking/slug`, json())
}

export class BookingUploadsApi extends ApiOperations {
  uploadBusinessBookingProfileImage = this.operation('POST', `${business}/uploads/booking-profile`, form())
  uploadBusinessBookingCoverImage = this.operation('POST', `${business}/uploads/booking-cover`, form())
  uploadBusinessBookingGalleryImages = this.operation('POST', `${business}/uploads/booking-gallery`, form())
}

/*
 * Declares the calls for a salon's booking page: its settings, its slug and its pictures, which
 * are sent as form data.
 */
import { ApiOperations, data, form, json } from './operation'
import type { BookingSettings, BookingSettingsPatch, UploadedImage } from './records/booking'

const business = '/v1/business/{businessId}'

export class BookingSettingsApi extends ApiOperations {
  getBusinessBooking = this.operation('GET', `${business}/booking`, data<BookingSettings>())
  updateBusinessBooking = this.operation('PATCH', `${business}/booking`, json<BookingSettingsPatch>())
  /**
   * The key is required even when the value is `null`, so a slug is never dropped by omission.
   */
  updateBusinessBookingSlug = this.operation('PATCH', `${business}/booking/slug`, json<{ slug: string | null }>())
}

export class BookingUploadsApi extends ApiOperations {
  uploadBusinessBookingProfileImage = this.operation('POST', `${business}/uploads/booking-profile`, form<{ file: Blob }>(), data<UploadedImage>())
  uploadBusinessBookingCoverImage = this.operation('POST', `${business}/uploads/booking-cover`, form<{ file: Blob }>(), data<UploadedImage>())
  /**
   * Takes several pictures under `files` and answers with a list, unlike the two single uploads.
   */
  uploadBusinessBookingGalleryImages = this.operation('POST', `${business}/uploads/booking-gallery`, form<{ files: Blob[] }>(), data<UploadedImage[]>())
}

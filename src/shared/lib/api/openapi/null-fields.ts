/** Fields that a record declares as "or null": whoever reads one of these tells the two apart. */
const NULLABLE_FIELDS = new Set([
  // Accounts and businesses
  'user',
  'email',
  'slug',
  'latitude',
  'longitude',
  'logoImage',
  'coverImage',
  // Visits
  'locationId',
  'locationName',
  'customerId',
  'customerName',
  // Purchases
  'blockingCode',
  'walletReservationStatus',
  'paymentUrl',
  'paymentReference',
  // Messages and ratings
  'audience',
  'snapshot',
  'shortfall',
  'scheduledAt',
  'lastReviewReason',
  'pauseReason',
  'nextEligibleAt',
  'averageRating',
  'negativeShare',
  'url',
])

/**
 * The service writes null for a field that has no value, even where its record promises a text or a list. This turns
 * null into undefined: defaults then apply as if the field were missing, and laid over an older record it still clears
 * the old value. A name becomes an empty text, since names are sorted and cut everywhere. In a list null stays, so that
 * every entry keeps its place. Changes the record that it is given.
 */
export function emptyNullFields<Body>(body: Body): Body {
  if (typeof body !== 'object' || body === null) return body
  for (const [name, value] of Object.entries(body)) {
    if (value !== null) emptyNullFields(value)
    else if (name === 'name') Reflect.set(body, name, '')
    else if (!Array.isArray(body) && !NULLABLE_FIELDS.has(name)) Reflect.set(body, name, undefined)
  }
  return body
}

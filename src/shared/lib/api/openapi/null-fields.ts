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
 * The service writes null for a field that has no value, also where its record promises a text or a list. Read as
 * undefined, such a field takes the default that a missing one takes, and still clears an older value when the answer is
 * laid over it. Names are compared, cut and sorted everywhere, so theirs is an empty text, for which screens have words.
 * In a list every entry keeps its place, so null stays there. Changes what it is given.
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

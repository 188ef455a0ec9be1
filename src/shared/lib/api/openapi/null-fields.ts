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

/** Among figures and texts null keeps the place of one. A record that is null is no entry. */
function fillGaps(list: readonly unknown[]): unknown[] {
  const kept = list.filter((entry) => entry !== null)
  if (typeof kept[0] === 'number') return [...list]
  return typeof kept[0] === 'string' ? list.map((entry) => entry ?? '') : kept
}

/**
 * The service writes null for a field that has no value, even where its record promises a text or a list. This turns
 * null into undefined: defaults then apply as if the field were missing, and laid over an older record it still clears
 * the old value. Names become empty texts, since they are sorted, cut and measured everywhere. Changes the record that
 * it is given.
 */
export function emptyNullFields<Body>(body: Body): Body {
  if (typeof body !== 'object' || body === null) return body
  if (Array.isArray(body) && body.includes(null)) body.splice(0, body.length, ...fillGaps(body))
  for (const [name, value] of Object.entries(body)) {
    if (value !== null) emptyNullFields(value)
    else if (Array.isArray(body) || NULLABLE_FIELDS.has(name)) continue
    else Reflect.set(body, name, /name$/i.test(name) ? '' : undefined)
  }
  return body
}

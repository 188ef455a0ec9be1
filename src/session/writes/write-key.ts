/**
 * The `mutationKey` of every write hook that takes a business id. A write may wait (for the connection, for a
 * repeat) while the user changes the business; without this key it would then run the newest render's function
 * and land in the other business.
 */
export function businessWriteKey(businessId: string, write: string) {
  return ['business-write', businessId, write] as const
}

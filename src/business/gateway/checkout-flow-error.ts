/** What went wrong with a payment on this side of the line. */
export class CheckoutFlowError extends Error {
  override name = 'CheckoutFlowError'

  /**
   * `ended`: the purchase that was asked about is over, and going on would pay for another. `lapsed`: so it is, as
   * nobody has paid it in time.
   */
  constructor(readonly reason: 'browser' | 'storage' | 'invalidResponse' | 'redirect' | 'ended' | 'lapsed') {
    super(reason)
  }
}

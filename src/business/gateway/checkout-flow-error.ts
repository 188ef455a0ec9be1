/** What went wrong with a payment on this side of the line. */
export class CheckoutFlowError extends Error {
  override name = 'CheckoutFlowError'

  /**
   * `ended`: the purchase that was asked about is over, and going on would pay for another. `lapsed`: so it is, as
   * nobody has paid it in time. `overtaken`: another tab has bought since the split was shown.
   */
  constructor(
    readonly reason: 'browser' | 'storage' | 'invalidResponse' | 'redirect' | 'ended' | 'lapsed' | 'overtaken',
  ) {
    super(reason)
  }
}

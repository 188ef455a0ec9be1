/** What went wrong with a payment on this side of the line. */
export class CheckoutFlowError extends Error {
  override name = 'CheckoutFlowError'

  /**
   * `unclear`: the purchase is over, and nobody here can say whether it was paid.
   * `lapsed`: it is over, as nobody has paid it in time.
   * `overtaken`: another tab has bought since the split was shown.
   * `newSplit`: the wallet has changed since, say as a colleague has filled it.
   * `unsent`: the line or the service failed before anything was bought.
   */
  constructor(
    readonly reason:
      | 'browser'
      | 'storage'
      | 'invalidResponse'
      | 'redirect'
      | 'unclear'
      | 'lapsed'
      | 'overtaken'
      | 'newSplit'
      | 'unsent',
  ) {
    super(reason)
  }
}

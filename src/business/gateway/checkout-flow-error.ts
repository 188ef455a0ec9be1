/** What went wrong with a payment on this side of the line. */
export class CheckoutFlowError extends Error {
  override name = 'CheckoutFlowError'

  /**
   * `changed`: a purchase in another tab, or a wallet that was filled, has changed what the page shows.
   * `unsent`: the line or the service failed before anything was bought.
   */
  constructor(readonly reason: 'browser' | 'storage' | 'invalidResponse' | 'redirect' | 'changed' | 'unsent') {
    super(reason)
  }
}

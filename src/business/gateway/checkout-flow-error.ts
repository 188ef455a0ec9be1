/** What went wrong with a payment on this side of the line. */
export class CheckoutFlowError extends Error {
  override name = 'CheckoutFlowError'

  constructor(readonly reason: 'browser' | 'storage' | 'invalidResponse' | 'redirect') {
    super(reason)
  }
}

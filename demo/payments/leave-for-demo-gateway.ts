/** Runs in the browser: the demo build has it in place of the app's own way out, after the same guard. */
export function leaveForPayment(address: string): void {
  location.assign(`/__demo/gateway${new URL(address).pathname}`)
}

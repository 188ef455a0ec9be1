/** Only for an address that has passed the guard. A module of its own, so that a demo build can put another in its place. */
export function leaveForPayment(address: string): void {
  location.assign(address)
}

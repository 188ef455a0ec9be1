import { MINUTE_MS } from '../time/time-units'

/** Hands a file to the device, as a download under that name. */
export function saveFile(file: Blob, name: string): void {
  const address = URL.createObjectURL(file)
  const link = Object.assign(document.createElement('a'), { href: address, download: name, hidden: true })
  document.body.append(link)
  link.click()
  // Browsers read the address after the click has returned, older iPhones well after.
  setTimeout(() => {
    link.remove()
    URL.revokeObjectURL(address)
  }, MINUTE_MS)
}

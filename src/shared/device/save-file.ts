/** Browsers read the address after the click has returned. */
const RELEASE_AFTER_MS = 100

/** Hands a file to the device, as a download under that name. */
export function saveFile(file: Blob, name: string): void {
  const address = URL.createObjectURL(file)
  const link = Object.assign(document.createElement('a'), { href: address, download: name, hidden: true })
  document.body.append(link)
  link.click()
  setTimeout(() => {
    link.remove()
    URL.revokeObjectURL(address)
  }, RELEASE_AFTER_MS)
}

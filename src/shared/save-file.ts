/** Safari starts to read the address only after the press has been handled. */
const RELEASE_AFTER_MS = 10_000

/** Hands a file to the device's downloads. */
export function saveFile(content: Blob, name: string): void {
  const link = Object.assign(document.createElement('a'), { href: URL.createObjectURL(content), download: name })
  document.body.append(link)
  link.click()
  link.remove()
  setTimeout(() => URL.revokeObjectURL(link.href), RELEASE_AFTER_MS)
}

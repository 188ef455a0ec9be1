/** False when the device has no share sheet, or it failed. Whoever closes the sheet wants nothing in its place. */
export async function offerShareSheet(content: ShareData): Promise<boolean> {
  if (!navigator.share) return false
  try {
    await navigator.share(content)
    return true
  } catch (error) {
    return error instanceof Error && error.name === 'AbortError'
  }
}

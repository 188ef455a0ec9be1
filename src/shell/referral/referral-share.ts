import { writeClipboardText } from '@/shared/device/clipboard'

export const stripUrlScheme = (url: string): string => url.replace(/^https?:\/\//i, '')

/** False when the device has no share sheet, or it failed. Whoever closes the sheet wants nothing in its place. */
async function offerShareSheet(content: ShareData): Promise<boolean> {
  if (!navigator.share) return false
  try {
    await navigator.share(content)
    return true
  } catch (error) {
    return error instanceof Error && error.name === 'AbortError'
  }
}

interface ReferralShare {
  shareUrl: string
  shareText: string
  shareTitle: string
  onCopySuccess: () => void
  onError: () => void
}

/** By the device's share sheet; where that is not to be had, the link is copied. */
export async function shareReferralLink({ shareUrl, shareText, shareTitle, onCopySuccess, onError }: ReferralShare) {
  if (await offerShareSheet({ title: shareTitle, text: shareText, url: shareUrl })) return
  if (await writeClipboardText(shareUrl)) onCopySuccess()
  else onError()
}

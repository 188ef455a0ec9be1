import { writeClipboardText } from '@/shared/device/clipboard'
import { offerShareSheet } from '@/shared/device/share-sheet'

export const stripUrlScheme = (url: string): string => url.replace(/^https?:\/\//i, '')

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

import { isOnIphoneHomeScreen } from '@/shared/device/home-screen'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { offerShareSheet } from '@/shared/device/share-sheet'
import { MINUTE_MS } from '@/shared/time/time-units'
import { toast } from '../toasts/toast'

/** Long enough to look for the file. */
const DOUBT_SHOWS_MS = 10_000

/** A messenger opens links in a browser of its own. The phone's shell is such a web view too, and saves downloads. */
const isMessengerBrowser = () =>
  !isPhoneShell() && !isOnIphoneHomeScreen() && /; wv\)|iPhone(?!.*Safari\/)/.test(navigator.userAgent)

/** On an iPhone's home screen she decides what becomes of a file, and a messenger's browser may drop it in silence. */
export const isSavingCertain = (): boolean => !isOnIphoneHomeScreen() && !isMessengerBrowser()

/** Says after a download what to do where it may have been dropped. */
export function tellIfDoubtful(): void {
  if (!isMessengerBrowser()) return
  toast.info('اگر فایل ذخیره نشد، برنامه را در مرورگر خود گوشی باز کنید.', { duration: DOUBT_SHOWS_MS })
}

function download(file: Blob, name: string): void {
  const address = URL.createObjectURL(file)
  const link = Object.assign(document.createElement('a'), { href: address, download: name, hidden: true })
  document.body.append(link)
  link.click()
  // Browsers read the address after the click has returned, older iPhones well after.
  setTimeout(() => {
    link.remove()
    URL.revokeObjectURL(address)
  }, MINUTE_MS)
  tellIfDoubtful()
}

/** Each by the words of its toast. */
const offeredFiles = new Set<string>()

async function share(file: File): Promise<void> {
  const news = `فایل ${file.name} آماده است`
  if (await offerShareSheet({ files: [file] })) return toast.dismiss(news)
  // Some seconds after the press, the share sheet no longer counts as asked for.
  offeredFiles.add(news)
  toast.info(news, {
    duration: 0,
    action: { label: 'ذخیره یا ارسال', run: () => void share(file) },
  })
}

/** Whoever signs in next may have no right to them. */
export function withdrawOfferedFiles(): void {
  for (const news of offeredFiles) toast.dismiss(news)
  offeredFiles.clear()
}

/**
 * Hands a file to the device under that name. On an iPhone's home screen a download ends in a preview without a way back:
 * there the share sheet opens, and she decides what becomes of the file.
 */
export function saveFile(file: Blob, name: string): void {
  if (isOnIphoneHomeScreen()) void share(new File([file], name, { type: file.type }))
  else download(file, name)
}

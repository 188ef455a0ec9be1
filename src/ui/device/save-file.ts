import { isOnIphoneHomeScreen } from '@/shared/device/home-screen'
import { offerShareSheet } from '@/shared/device/share-sheet'
import { MINUTE_MS } from '@/shared/time/time-units'
import { toast } from '../toasts/toast'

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
}

async function share(file: File): Promise<void> {
  const news = `فایل ${file.name} آماده است`
  if (await offerShareSheet({ files: [file] })) return toast.dismiss(news)
  // Some seconds after the press, the share sheet no longer counts as asked for.
  toast.info(news, {
    duration: 0,
    action: { label: 'ذخیره یا ارسال', run: () => void share(file) },
  })
}

/**
 * Hands a file to the device under that name. On an iPhone's home screen a download ends in a preview without a way back:
 * there the share sheet opens, and she decides what becomes of the file.
 */
export function saveFile(file: Blob, name: string): void {
  if (isOnIphoneHomeScreen()) void share(new File([file], name, { type: file.type }))
  else download(file, name)
}

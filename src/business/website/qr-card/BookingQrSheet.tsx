/*
 * Shows the QR code in a drawer with a download button in its footer. The button and the code are
 * in different parts of the drawer, so the button reaches the code's `download` through a ref. The
 * sheet itself keeps just the loading state.
 */
import { Download } from 'lucide-react'
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { BookingQrCode, type BookingQrCodeHandle } from './BookingQrCode'

interface BookingQrSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  bookingUrl: string
}

export function BookingQrSheet({ bookingUrl, ...sheet }: BookingQrSheetProps) {
  const { t } = useTranslation('booking')
  const code = useRef<BookingQrCodeHandle>(null)
  const [isDownloading, setIsDownloading] = useState(false)
  const download = async () => {
    // The button shows loading until the download settles. BookingQrCode catches drawing and
    // saving failures itself, so the flag is cleared after those too.
    setIsDownloading(true)
    await code.current?.download()
    setIsDownloading(false)
  }
  return (
    <ResponsiveDrawer
      {...sheet}
      title={t('website.qrModalTitle')}
      description={t('website.qrDescription')}
      footer={
        <Button className="w-full" loading={isDownloading} onClick={() => void download()}>
          <Download aria-hidden />
          {t('website.qrDownload')}
        </Button>
      }
    >
      <BookingQrCode ref={code} bookingUrl={bookingUrl} />
    </ResponsiveDrawer>
  )
}

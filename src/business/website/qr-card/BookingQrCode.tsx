import { Download } from 'lucide-react'
import { type Ref, useImperativeHandle, useMemo, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { encode } from 'uqr'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { appConfig } from '@/shared/app-config'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '@/ui/Button'
import { toast } from '@/ui/toasts/toast'
import { downloadBookingQrCard } from './booking-qr-card'
import { QR_CODE_SIZES } from './share-card-layout'

/** The white margin that scanners need, in modules. */
const QUIET_ZONE = 4

function traceCode(text: string) {
  const { data, size } = encode(text, { ecc: 'M', border: QUIET_ZONE })
  const squares = data.flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : '')))
  return { modules: size, path: squares.join('') }
}

export interface BookingQrCodeHandle {
  /** Ends when the card is saved or its failure was told. */
  download: () => Promise<void>
}

interface BookingQrCodeProps {
  bookingUrl: string
  disabled?: boolean
  className?: string
  size?: keyof typeof QR_CODE_SIZES
  showDownloadButton?: boolean
  ref?: Ref<BookingQrCodeHandle>
}

export function BookingQrCode({
  bookingUrl,
  disabled = false,
  className,
  size = 'default',
  showDownloadButton = true,
  ref,
}: BookingQrCodeProps) {
  const { t } = useTranslation('booking')
  const { businessMeta } = useWorkspace()
  const svg = useRef<SVGSVGElement>(null)
  const { modules, path } = useMemo(() => traceCode(bookingUrl), [bookingUrl])

  const download = async () => {
    try {
      if (!svg.current) throw new Error('No code to draw')
      await downloadBookingQrCard(svg.current, {
        businessName: businessMeta?.name.trim() || t('title'),
        description: t('website.qrBannerDescription'),
        poweredBy: t('website.qrPoweredBy', { appName: appConfig.app.name }),
      })
      toast.success(t('website.qrDownloadSuccess'))
    } catch {
      toast.error(t('website.qrDownloadError'))
    }
  }
  useImperativeHandle(ref, () => ({ download }))

  return (
    <div
      className={joinClassNames(
        'flex flex-col items-center gap-3',
        disabled && 'pointer-events-none opacity-50',
        className,
      )}
    >
      <div
        aria-hidden={disabled || undefined}
        className={joinClassNames(
          'rounded-card border border-line bg-white shadow-tab',
          size === 'compact' ? 'p-1' : 'p-2',
          size !== 'sheet' && 'w-full',
        )}
      >
        <svg
          ref={svg}
          role="img"
          width={QR_CODE_SIZES[size]}
          height={QR_CODE_SIZES[size]}
          viewBox={`0 0 ${modules} ${modules}`}
          shapeRendering="crispEdges"
          className={joinClassNames('h-auto', size !== 'sheet' && 'w-full')}
        >
          <title>{t('website.qrImageTitle')}</title>
          <path d={path} fill="#000000" />
        </svg>
      </div>
      {showDownloadButton && (
        <Button variant="outline" size="sm" className="w-full" disabled={disabled} onClick={() => void download()}>
          <Download aria-hidden />
          {t('website.qrDownload')}
        </Button>
      )}
    </div>
  )
}

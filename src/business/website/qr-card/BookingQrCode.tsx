/*
 * Shows the booking link as a QR code and offers its parent a `download` through the ref. The link
 * is encoded into a single SVG path, and the same SVG element is later handed to
 * downloadBookingQrCard as the source for the printed card. Outcomes are told here by toasts, so
 * the parent has no errors to handle.
 */
import { type Ref, useImperativeHandle, useMemo, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { encode } from 'uqr'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { appConfig } from '@/shared/app-config'
import { isSavingCertain } from '@/ui/device/save-file'
import { toast } from '@/ui/toasts/toast'
import { downloadBookingQrCard } from './booking-qr-card'

/** The white margin that scanners need, in modules. */
const QUIET_ZONE = 4
/**
 * The size on screen alone; the card redraws the code at its own size.
 */
const SIDE_PX = 240

/**
 * Turns each dark module into a unit square at its column and row: one at x 4, y 5 becomes 'M4
 * 5h1v1h-1z'. The size returned includes the quiet zone, so as the viewBox it keeps the margin
 * around the code.
 */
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
  ref?: Ref<BookingQrCodeHandle>
}

export function BookingQrCode({ bookingUrl, ref }: BookingQrCodeProps) {
  const { t } = useTranslation('booking')
  const { businessMeta } = useWorkspace()
  const svg = useRef<SVGSVGElement>(null)
  // Encoding is repeated when the link changes, not on each render.
  const { modules, path } = useMemo(() => traceCode(bookingUrl), [bookingUrl])

  const download = async () => {
    try {
      // Thrown inside the try, so a missing element ends in the same error toast as a failed
      // drawing.
      if (!svg.current) throw new Error('No code to draw')
      // `||` also catches a name that is blank after trimming, which `??` would let through; the
      // card then bears the translated title.
      await downloadBookingQrCard(svg.current, {
        businessName: businessMeta?.name.trim() || t('title'),
        description: t('website.qrBannerDescription'),
        poweredBy: t('website.qrPoweredBy', { appName: appConfig.app.name }),
      })
      // Without certainty that the file was saved, no success is claimed.
      if (isSavingCertain()) toast.success(t('website.qrDownloadSuccess'))
    } catch {
      toast.error(t('website.qrDownloadError'))
    }
  }
  // With no dependency list the handle is renewed after each render, so `download` uses the
  // current texts and business name.
  useImperativeHandle(ref, () => ({ download }))

  return (
    <div className="flex justify-center">
      <div className="rounded-card border border-line bg-white p-2 shadow-tab">
        <svg
          ref={svg}
          role="img"
          width={SIDE_PX}
          height={SIDE_PX}
          viewBox={`0 0 ${modules} ${modules}`}
          shapeRendering="crispEdges"
          className="h-auto"
        >
          <title>{t('website.qrImageTitle')}</title>
          <path d={path} fill="#000000" />
        </svg>
      </div>
    </div>
  )
}

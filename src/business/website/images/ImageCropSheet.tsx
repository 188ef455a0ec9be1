/*
 * Lets the user frame one picture at a time and hands over the crop in pixels. `CropFrame` owns
 * the pan and zoom and reports each area to `ImageCropSheet`, which keeps the latest one and
 * passes it to `onApprove` when the button is pressed. The frame is keyed by the picture's
 * address, so the next one in the queue starts centred and at the lowest zoom. The queue and the
 * encoding belong to the caller.
 */
import { ZoomIn, ZoomOut } from 'lucide-react'
import { useState } from 'react'
import Cropper from 'react-easy-crop'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import { Button } from '@/ui/Button'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import type { CropRect } from './image-rules'

/**
 * The upper limit holds for the buttons and, through `maxZoom`, for gestures as well. From 1 to 4
 * in steps of 0.25 takes twelve presses.
 */
const ZOOM = { min: 1, max: 4, step: 0.25 }

interface ImageCropSheetProps {
  open: boolean
  imageUrl: string | null
  aspect: number
  /**
   * Counted from zero; one is added for display.
   */
  queueIndex: number
  queueTotal: number
  /**
   * While true the sheet cannot be dismissed or cancelled, so the selection is not dropped under
   * an encoding that will still write to it.
   */
  isEncoding: boolean
  onCancel: () => void
  onApprove: (crop: CropRect) => void
}

export function ImageCropSheet(props: ImageCropSheetProps) {
  const { open, imageUrl, aspect, queueIndex, queueTotal, isEncoding, onCancel, onApprove } = props
  const { t } = useTranslation('imageUpload')
  // Stored with its address because this state outlives a change of picture: the sheet stays
  // mounted while the queue moves on.
  const [framed, setFramed] = useState<{ imageUrl: string; crop: CropRect }>()
  // A crop counts only for the picture it was measured on. When the address moves from the first
  // photo to the second, the kept crop no longer matches and becomes null, which holds the approve
  // button disabled until the new frame has reported.
  const crop = framed?.imageUrl === imageUrl ? framed.crop : null
  const position = { current: toPersianDigits(queueIndex + 1), total: toPersianDigits(queueTotal) }
  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={onCancel}
      dismissible={!isEncoding}
      // The cropper measures its box once; in a dialog that is still growing it would cut beside its frame.
      className="data-starting-style:scale-100"
      title={t('title')}
      description={queueTotal > 1 && t('queue', position)}
      footer={
        <div className="grid w-full grid-cols-2 gap-2">
          <Button variant="outline" disabled={isEncoding} onClick={onCancel}>
            {t('cancel')}
          </Button>
          {/* Each photo's own: the second half of a double tap must not approve the next one unseen. */}
          <Button key={imageUrl} loading={isEncoding} disabled={!crop} onClick={() => crop && onApprove(crop)}>
            {t('approve')}
          </Button>
        </div>
      }
    >
      <CropFrame
        key={imageUrl}
        imageUrl={imageUrl}
        aspect={aspect}
        onFramed={(area) => imageUrl && setFramed({ imageUrl, crop: area })}
      />
    </ResponsiveDrawer>
  )
}

interface CropFrameProps {
  imageUrl: string | null
  aspect: number
  /**
   * Gets the area in pixels of the picture itself, not of the screen, so the result does not
   * depend on the size of the frame.
   */
  onFramed: (crop: CropRect) => void
}

/**
 * Set left to right whatever the direction of the page, so zooming out stays on the left and
 * zooming in on the right.
 */
function CropFrame({ imageUrl, aspect, onFramed }: CropFrameProps) {
  const { t } = useTranslation('imageUpload')
  const [offset, setOffset] = useState({ x: 0, y: 0 })
  const [zoom, setZoom] = useState(ZOOM.min)
  // Clamped because a pinch or the wheel can leave the zoom between steps: from 3.9 one press in
  // gives 4 and not 4.15, and from 1.1 one press out gives 1 and not 0.85.
  const zoomBy = (step: number) => setZoom(Math.min(ZOOM.max, Math.max(ZOOM.min, zoom + step)))
  // `as const` keeps 'outline' a literal type; as a plain string it would not fit a variant of the
  // button.
  const zoomButton = { variant: 'outline', icon: true, className: 'h-11' } as const
  return (
    <div dir="ltr" className="flex flex-col gap-3">
      <div className="relative h-[min(20rem,40dvh)] overflow-hidden rounded-control bg-ink">
        {imageUrl && (
          <Cropper
            image={imageUrl}
            aspect={aspect}
            crop={offset}
            zoom={zoom}
            maxZoom={ZOOM.max}
            classes={{ mediaClassName: 'bg-white' }}
            cropperProps={{ role: 'group', 'aria-label': t('title') }}
            onCropChange={setOffset}
            onZoomChange={setZoom}
            // The end of a drag is told before its last movement is drawn; this follows once it is.
            onCropAreaChange={(_, pixels) => onFramed(pixels)}
          />
        )}
      </div>
      <div className="flex justify-center gap-2">
        <Button
          {...zoomButton}
          aria-label={t('zoomOut')}
          disabled={zoom <= ZOOM.min}
          onClick={() => zoomBy(-ZOOM.step)}
        >
          <ZoomOut aria-hidden />
        </Button>
        <Button {...zoomButton} aria-label={t('zoomIn')} disabled={zoom >= ZOOM.max} onClick={() => zoomBy(ZOOM.step)}>
          <ZoomIn aria-hidden />
        </Button>
      </div>
    </div>
  )
}

/*
 * Takes pictures from the file dialog to finished JPEG files. `choose` turns the files into a
 * queue, `approve` encodes the current picture and moves on, and after the last one the whole list
 * goes to `onApproved`. A selection that is not null keeps the crop sheet open. Cancelling, or a
 * failure while preparing or encoding, drops the selection with the pictures already approved.
 */
import { type ChangeEvent, useEffect, useRef, useState } from 'react'
import { LateSheet } from '@/shell/page/LateSheet'
import { encodeCroppedImage, type PreparedImage, prepareImages, releaseImages } from './image-files'
import {
  ACCEPTED_IMAGE_TYPES,
  type CropRect,
  IMAGE_PROFILES,
  type ImageFailure,
  type ImageProfile,
  toImageFailure,
} from './image-rules'

/**
 * A dynamic import, so the sheet and the cropper library it brings can be loaded apart from this
 * hook.
 */
const loadSheet = () => import('./ImageCropSheet')

interface ImageCropPickerOptions {
  profile: ImageProfile
  multiple?: boolean
  disabled?: boolean
  /** False drops the selection. */
  onBeforeStart?: (files: File[]) => boolean
  /** Tells its own failures. */
  onApproved: (files: File[]) => Promise<unknown>
}

interface Selection {
  queue: PreparedImage[]
  /**
   * Its length is also the position in the queue: with two files approved, `queue[2]` is the
   * picture being cropped.
   */
  approved: File[]
}

/** Chosen pictures are checked and cropped one by one, and handed over together. Place `fileInput` and `sheet`. */
export function useImageCropPicker({
  profile,
  multiple = false,
  disabled = false,
  onBeforeStart,
  onApproved,
}: ImageCropPickerOptions) {
  const input = useRef<HTMLInputElement>(null)
  const [selection, setSelection] = useState<Selection | null>(null)
  const [work, setWork] = useState<'preparing' | 'encoding' | null>(null)
  const [error, setError] = useState<ImageFailure | null>(null)
  // Covers the preparing phase too, when there is no selection yet, so the file input stays
  // disabled from choosing to the end.
  const isActive = selection !== null || work !== null
  const current = selection?.queue[selection.approved.length]

  const queue = selection?.queue
  // Frees the object URLs when the queue is replaced or dropped, and on unmount. It depends on the
  // queue and not on the selection: approving makes a new selection around the same array, and
  // releasing at that point would take away pictures still to be cropped.
  useEffect(() => () => releaseImages(queue ?? []), [queue])

  const attempt = async (kind: typeof work, step: () => Promise<void>) => {
    setWork(kind)
    try {
      await step()
    } catch (failure) {
      setError(toImageFailure(failure))
      setSelection(null)
    } finally {
      // Runs after success and failure alike; otherwise `work` would stay set and block the input
      // and further approvals.
      setWork(null)
    }
  }

  const choose = ({ target }: ChangeEvent<HTMLInputElement>) => {
    const files = [...(target.files ?? [])]
    // Else the same file could not be chosen a second time.
    target.value = ''
    // An empty list is no selection and leaves an earlier error in place.
    if (files.length === 0 || disabled) return
    setError(null)
    // Only an explicit false stops here; without a callback the result is undefined and the
    // selection goes on.
    if (onBeforeStart?.(files) === false) return
    void attempt('preparing', async () => {
      const images = await prepareImages(files)
      // The ref is null once the input has been unmounted. No effect would then own the images, so
      // they are released here.
      if (input.current) setSelection({ queue: images, approved: [] })
      else releaseImages(images)
    })
  }

  const approve = (crop: CropRect) => {
    // Refuses a second approval while the first is still encoding, which would otherwise add the
    // same picture twice.
    if (!selection || !current || work) return
    void attempt('encoding', async () => {
      const approved = [...selection.approved, await encodeCroppedImage(current.url, crop, profile, current.fileName)]
      if (approved.length < selection.queue.length) return setSelection({ ...selection, approved })
      setSelection(null)
      // Not awaited, so the picker is free again while the files are being sent. The empty catch
      // only prevents an unhandled rejection.
      onApproved(approved).catch(() => {})
    })
  }

  const cancel = () => setSelection(null)

  return {
    error,
    isActive,
    isPreparing: work === 'preparing',
    openPicker: () => input.current?.click(),
    fileInput: (
      <input
        ref={input}
        type="file"
        hidden
        accept={ACCEPTED_IMAGE_TYPES.join(',')}
        multiple={multiple}
        disabled={disabled || isActive}
        onChange={choose}
      />
    ),
    sheet: (
      <LateSheet load={loadSheet} open={selection !== null} onOpenChange={cancel}>
        {({ ImageCropSheet }, { open }) => (
          <ImageCropSheet
            open={open}
            imageUrl={current?.url ?? null}
            aspect={IMAGE_PROFILES[profile].aspect}
            queueIndex={selection?.approved.length ?? 0}
            queueTotal={queue?.length ?? 0}
            isEncoding={work === 'encoding'}
            onCancel={cancel}
            onApprove={approve}
          />
        )}
      </LateSheet>
    ),
  }
}

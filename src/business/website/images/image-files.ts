import { createWhiteCanvas, encodeJpeg, loadImage } from './canvas'
import {
  type CropRect,
  clampCropRect,
  fitImageSize,
  IMAGE_PROFILES,
  IMAGE_SCALE_STEPS,
  type ImageProfile,
  ImageUploadError,
  JPEG_QUALITY_STEPS,
  MAX_IMAGE_BYTES,
  toJpegFileName,
  validateImageFile,
} from './image-rules'

export interface PreparedImage {
  url: string
  revoke: () => void
  fileName: string
}

/**
 * Only makes sure that the file is a picture. It is shown and cropped from its own address, where the browser turns it
 * upright: a decoded copy of every chosen photo would be more than a phone can hold.
 */
export async function decodeImageFile(file: File): Promise<Omit<PreparedImage, 'fileName'>> {
  const url = URL.createObjectURL(file)
  const revoke = () => URL.revokeObjectURL(url)
  try {
    if (typeof createImageBitmap === 'function') (await createImageBitmap(file)).close()
    else await loadImage(url)
    return { url, revoke }
  } catch {
    revoke()
    throw new ImageUploadError('unreadable')
  }
}

export function releaseImages(images: readonly PreparedImage[]): void {
  for (const image of images) image.revoke()
}

/** All of the files or none. */
export async function prepareImages(files: readonly File[]): Promise<PreparedImage[]> {
  const failure = files.map(validateImageFile).find((verdict) => verdict !== 'ok')
  if (failure) throw new ImageUploadError(failure)
  const images: PreparedImage[] = []
  try {
    for (const file of files) images.push({ ...(await decodeImageFile(file)), fileName: file.name })
    return images
  } catch (error) {
    releaseImages(images)
    throw error
  }
}

/** The largest and best JPEG of the crop that keeps to the limit. */
export async function encodeCroppedImage(
  url: string,
  crop: CropRect,
  profile: ImageProfile,
  fileName: string,
): Promise<File> {
  const image = await loadImage(url)
  const area = clampCropRect(crop, image)
  for (const step of IMAGE_SCALE_STEPS) {
    const { width, height } = fitImageSize(area, IMAGE_PROFILES[profile].maxEdgePx, step)
    const context = createWhiteCanvas(width, height)
    context.imageSmoothingQuality = 'high'
    context.drawImage(image, area.x, area.y, area.width, area.height, 0, 0, width, height)
    for (const quality of JPEG_QUALITY_STEPS) {
      const jpeg = await encodeJpeg(context.canvas, quality)
      if (jpeg.size <= MAX_IMAGE_BYTES) return new File([jpeg], toJpegFileName(fileName), { type: 'image/jpeg' })
    }
  }
  throw new ImageUploadError('tooLarge')
}

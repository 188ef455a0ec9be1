/** For the chosen file and for what is made of it alike. */
export const MAX_IMAGE_BYTES = 5 * 1024 * 1024
/**
 * Serves as the `accept` list of the file input and again in the check afterwards, since `accept`
 * only filters what the dialog offers.
 */
export const ACCEPTED_IMAGE_TYPES = ['image/jpeg', 'image/png', 'image/webp']

/**
 * `aspect` is width over height, and `maxEdgePx` bounds the longer side: a cover of 1920 pixels is
 * 800 high.
 */
export const IMAGE_PROFILES = {
  cover: { aspect: 2.4, maxEdgePx: 1920 },
  gallery: { aspect: 1, maxEdgePx: 1200 },
}
export type ImageProfile = keyof typeof IMAGE_PROFILES

/**
 * Tried in order, with each quality at one scale before the next scale, so quality is given up
 * before size. That makes nine attempts at most.
 */
export const IMAGE_SCALE_STEPS = [1, 0.75, 0.5]
export const JPEG_QUALITY_STEPS = [0.85, 0.7, 0.55]

export type ImageFailure = 'unsupportedType' | 'unreadable' | 'tooLarge'

export class ImageUploadError extends Error {
  override name = 'ImageUploadError'
  constructor(readonly code: ImageFailure) {
    super(code)
  }
}

/**
 * An error without a code of its own, such as a failed canvas, also counts as unreadable.
 */
export const toImageFailure = (error: unknown): ImageFailure =>
  error instanceof ImageUploadError ? error.code : 'unreadable'

interface Size {
  width: number
  height: number
}

/** In pixels of the upright image. */
export interface CropRect extends Size {
  x: number
  y: number
}

/**
 * The order of the checks decides the verdict when more than one would fail.
 */
export function validateImageFile({ type, size }: Pick<File, 'type' | 'size'>): ImageFailure | 'ok' {
  if (!ACCEPTED_IMAGE_TYPES.includes(type)) return 'unsupportedType'
  if (size <= 0) return 'unreadable'
  return size > MAX_IMAGE_BYTES ? 'tooLarge' : 'ok'
}

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max)

export function clampCropRect(crop: CropRect, image: { naturalWidth: number; naturalHeight: number }): CropRect {
  // Stops one pixel short of the far edge, so that at least one pixel is left for the width below.
  const x = clamp(crop.x, 0, image.naturalWidth - 1)
  const y = clamp(crop.y, 0, image.naturalHeight - 1)
  return {
    x,
    y,
    width: clamp(crop.width, 1, image.naturalWidth - x),
    height: clamp(crop.height, 1, image.naturalHeight - y),
  }
}

/** A small crop is never enlarged. */
export function fitImageSize({ width, height }: Size, maxEdgePx: number, step: number): Size {
  // The step applies after the cap at 1, so it shrinks small crops too. For 3000 × 1500 with a
  // limit of 1200 and a step of 0.75 the scale is 0.4 × 0.75 = 0.3, giving 900 × 450.
  const scale = Math.min(1, maxEdgePx / Math.max(width, height)) * step
  return { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) }
}

/**
 * Drops only what follows the last dot, and falls back to `image` when nothing is left.
 */
export const toJpegFileName = (name: string): string => `${name.replace(/\.[^.]*$/, '').trim() || 'image'}.jpg`

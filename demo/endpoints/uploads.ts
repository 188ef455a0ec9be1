/*
 * Accepts image uploads and answers with the address of each kept image. The endpoints share
 * `keepImages` and differ in permission, form field and whether one address or a list is returned.
 */
import { created } from '../http/answer'
import { type Call, type Endpoint, inBusiness, signedIn } from '../http/endpoint'
import { invalid } from '../http/refusal'
import { newId } from '../salon'

/**
 * The limit is per image, and a file of exactly this size still passes.
 */
const MAX_BYTES = 10 * 1024 * 1024
const TYPES = ['image/jpeg', 'image/png', 'image/webp']

/** Keeps the sent images; the control shows them under their addresses. */
function keepImages({ salon, files, origin }: Call, field: string): { url: string }[] {
  const images = files(field)
  if (!images.length) throw invalid({ [field]: ['فایلی فرستاده نشده است.'] })
  // The checks cover the whole batch before the first image is stored, so one refused image means
  // none is kept.
  if (images.some(({ type }) => !TYPES.includes(type))) throw invalid({ [field]: ['فقط تصویر JPEG، PNG یا WebP.'] })
  if (images.some(({ size }) => size > MAX_BYTES)) throw invalid({ [field]: ['حجم تصویر زیاد است.'] })
  return images.map((image) => {
    const id = newId()
    salon.files.set(id, image)
    // The salon's name becomes one segment of the path, so a slash or space in it has to be
    // encoded.
    return { url: `${origin}/__demo/files/${encodeURIComponent(salon.name)}/${id}` }
  })
}

/**
 * Taking the first address is sound because `keepImages` refuses an empty upload.
 */
export const uploadEndpoints: readonly Endpoint[] = [
  signedIn('POST /uploads', (call) => created(keepImages(call, 'file')[0])),
  inBusiness('POST /uploads/booking-profile', 'business.settings.update', (call) =>
    created(keepImages(call, 'file')[0]),
  ),
  inBusiness('POST /uploads/booking-cover', 'business.settings.update', (call) => created(keepImages(call, 'file')[0])),
  inBusiness('POST /uploads/booking-gallery', 'business.settings.update', (call) => created(keepImages(call, 'files'))),
]

import { useState } from 'react'
import { tellUntoldFailure } from '@/session/error-toasts'
import { isHttpRequestError } from '@/shared/api-errors'
import type { UploadedImage } from '@/shared/lib/api/openapi/records/booking'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'

/** A request can succeed and still store nothing: its answer lacks the record, or the address of a file. */
export function tellSaveFailure(error: unknown): void {
  if (isHttpRequestError(error)) tellUntoldFailure(error)
  else toast.error(i18n.t('business:profilePage.saveError'))
}

export function requireUploadAddress(image: UploadedImage | undefined): string {
  if (!image?.url) throw new Error('Upload answered without an address')
  return image.url
}

/** Uploading a picture and writing its address into the record, as one save. It goes on when its page is left. */
export function useImageSave<Files>(steps: (files: Files) => Promise<unknown>) {
  const [isSaving, setIsSaving] = useState(false)
  const save = async (files: Files) => {
    setIsSaving(true)
    await steps(files).catch(tellSaveFailure)
    setIsSaving(false)
  }
  return { isSaving, save }
}

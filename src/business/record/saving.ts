import { type MutationKey, type UseMutationOptions, useMutation } from '@tanstack/react-query'
import { tellUntoldFailure } from '@/session/error-toasts'
import { usePendingWrites } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import { isHttpRequestError } from '@/shared/api-errors'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'

/** A request can succeed and still store nothing: its answer lacks the record, or the address of a file. */
export function tellSaveFailure(error: unknown): void {
  if (isHttpRequestError(error)) tellUntoldFailure(error)
  else toast.error(i18n.t('business:profilePage.saveError'))
}

type UploadMutation<Files> = UseMutationOptions<void, Error, Files> & { mutationKey: MutationKey }

/** Pictures on their way into the record. They go on when the page is left, and show when it is opened again. */
export function useImageSave<Files>(upload: UploadMutation<Files>) {
  const write = useWrite(useMutation(upload))
  const { isPending, withdraw } = usePendingWrites({ mutationKey: upload.mutationKey })
  return {
    isSaving: isPending,
    save: (files: Files) => write.send(files, { onFailed: tellSaveFailure }),
    /** For a picture of which there is one: those that still wait needn't be sent any more. */
    replace: (files: Files) => {
      withdraw()
      return write.send(files, { onFailed: tellSaveFailure })
    },
  }
}

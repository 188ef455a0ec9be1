import { type MutationFilters, type MutationKey, type UseMutationOptions, useMutation } from '@tanstack/react-query'
import { tellUntoldFailure } from '@/session/error-toasts'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { useWrite } from '@/session/writes/use-write'
import { isHttpRequestError } from '@/shared/lib/api/api-errors'
import { i18n } from '@/texts'
import { joinWrites, type PendingWrite } from '@/ui/press/pending-write'
import { toast } from '@/ui/toasts/toast'

/** A request can succeed and still store nothing: its answer lacks the record, or the address of a file. */
export function tellSaveFailure(error: unknown): void {
  if (isHttpRequestError(error)) tellUntoldFailure(error)
  else toast.error(i18n.t('business:profilePage.saveError'))
}

type UploadMutation<Files> = UseMutationOptions<void, Error, Files> & { mutationKey: MutationKey }

/**
 * Saves pictures in two steps: they are uploaded, then their addresses are written into the record. Both steps go on
 * when the page is left, and show when it is opened again. `change` finds the writes into the record's field, since an
 * uploaded picture may still wait there for the connection.
 */
export function useImageSave<Files>(upload: UploadMutation<Files>, change: MutationFilters) {
  const { send } = useWrite(useMutation({ ...upload, meta: { savesItself: true } }))
  const uploads = usePendingWrites({ mutationKey: upload.mutationKey })
  const changes = usePendingWrites(change)
  const waiting = uploads.waiting + changes.waiting
  const write: PendingWrite = {
    ...joinWrites(uploads, changes),
    // An upload goes on for as long as its picture waits to be written into the record.
    isRunning: waiting === 0 && (uploads.isRunning || changes.isRunning),
    waiting,
  }
  return {
    write,
    isUploading: uploads.isPending && waiting === 0,
    save: (files: Files) => send(files, { onFailed: tellSaveFailure }),
    /** For a picture of which there is one: those that still wait needn't be sent any more. */
    replace: (files: Files) => {
      uploads.withdraw()
      return send(files, { onFailed: tellSaveFailure })
    },
  }
}

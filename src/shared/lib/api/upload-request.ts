/** A file on a slow line takes longer than other requests may. */
const UPLOAD_TIMEOUT_MS = 90_000
/** What a poor line still carries; a whole gallery goes up in one request. */
const SLOW_LINE_BYTES_PER_MS = 16

/** The options of a request that carries these files. */
export function uploadRequest(files: File[]) {
  const bytes = files.reduce((sum, file) => sum + file.size, 0)
  return { timeout: UPLOAD_TIMEOUT_MS + Math.round(bytes / SLOW_LINE_BYTES_PER_MS) }
}

/** Records a failure for the developer; the user sees nothing of it. */
export const errorReporter = {
  captureError(error: unknown, context: { module: string; action: string }): void {
    // Only the text: a failed request also carries its headers and body, tokens and passwords included.
    const text = error instanceof Error ? (error.stack ?? error.message) : String(error)
    console.error(`${context.module}.${context.action}:`, text)
  },
}

export interface LogDetails {
  module: string
  action: string
  data?: Record<string, unknown>
}

export const appLogger = {
  info(category: string, { module, action, data }: LogDetails): void {
    console.info(`[${category}] ${module}.${action}`, data ?? '')
  },
}

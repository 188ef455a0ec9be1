import type { HttpBindings } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'

/**
 * Ends the connection in the middle of an answer. A browser quietly sends a request again when a kept connection
 * closes without a word; once an answer has begun, it reports the loss.
 */
export function hangUp(outgoing: HttpBindings['outgoing'] | undefined): Response {
  outgoing?.writeHead(200, { 'content-type': 'application/json', 'content-length': '1000' })
  outgoing?.write('{', () => outgoing.destroy())
  return outgoing ? RESPONSE_ALREADY_SENT : Response.error()
}

/*
 * Answers with the permissions stored on the calling member.
 */
import { type Endpoint, inBusiness } from '../http/endpoint'

export const teamEndpoints: readonly Endpoint[] = [
  inBusiness('GET /permissions', 'member', ({ member }) => member.permissions),
]

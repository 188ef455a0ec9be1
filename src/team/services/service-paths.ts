/*
 * Builds the paths of the service screens, so that links to them are written in one place. User
 * text is trimmed, clamped and encoded on the way.
 */
import { sanitizeReturnPath } from '@/shell/places/auth-paths'

export const SERVICES_PATH = '/services'
export const SERVICE_CREATE_PATH = '/services/create'

const SERVICE_NAME_MAX_LENGTH = 255

/**
 * Trimming comes first, so that leading spaces use up none of the 255 characters.
 */
export const clampServiceName = (text: string): string => text.trim().slice(0, SERVICE_NAME_MAX_LENGTH)

export const buildServiceEditPath = (serviceId: string): string => `/services/${encodeURIComponent(serviceId)}/edit`

export const resolveServicesReturnPath = (returnTo: unknown): string => sanitizeReturnPath(returnTo) ?? SERVICES_PATH

interface ServiceCreateOptions {
  returnTo?: string | null
  /** What a custom service is to be called. */
  name?: string | null
  /** The service that the new one follows up. */
  baseServiceId?: string | null
  maintenance?: boolean
}

/**
 * Blank and null options leave no trace in the query: `{ baseServiceId: ' 7 ' }` gives
 * `/services/create?baseServiceId=7&maintenance=1`, as a base service implies maintenance.
 */
export function buildServiceCreatePath({ maintenance, ...options }: ServiceCreateOptions = {}): string {
  const baseServiceId = options.baseServiceId?.trim()
  const fields = {
    returnTo: options.returnTo?.trim(),
    name: clampServiceName(options.name ?? ''),
    baseServiceId,
    maintenance: maintenance || baseServiceId ? '1' : '',
  }
  const query = new URLSearchParams()
  for (const [field, value] of Object.entries(fields)) if (value) query.set(field, value)
  return query.toString() ? `${SERVICE_CREATE_PATH}?${query}` : SERVICE_CREATE_PATH
}

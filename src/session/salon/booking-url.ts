import { appConfig } from '@/shared/app-config'

/** The address of a business's public booking page; null while it has none. */
export function buildBookingUrl(slug: string | null | undefined): string | null {
  const name = slug?.trim()
  return name ? `https://${name}.${appConfig.booking.baseUrl}` : null
}

import { tidyName } from '@/shared/persian-name'
import { sanitizePhoneNumber } from '@/shared/phone'

/** A contact as the device hands it over. */
export interface DeviceContact {
  name?: string[]
  tel?: string[]
}

declare global {
  interface Navigator {
    /** Only some phones have it. */
    contacts?: {
      select: (properties: ('name' | 'tel')[], options?: { multiple?: boolean }) => Promise<DeviceContact[]>
    }
  }
}

export interface PickedContact {
  name: string
  phone: string
}

export function isContactPickerSupported(): boolean {
  try {
    return typeof navigator.contacts?.select === 'function'
  } catch {
    return false
  }
}

/**
 * The picked contacts that have a number, or `noPhone` when the user has to be told why there is none. Without
 * `multiple` only the first contact counts.
 */
export function readPickedContacts(
  found: readonly DeviceContact[],
  { multiple, defaultName }: { multiple: boolean; defaultName: string },
): PickedContact[] | 'noPhone' {
  const chosen = multiple ? found : found.slice(0, 1)
  const reachable = chosen
    .map(({ name, tel }) => ({
      name: tidyName(name?.[0] ?? '').trim() || defaultName,
      phone: sanitizePhoneNumber(tel?.[0] ?? ''),
    }))
    .filter(({ phone }) => phone)
  const isReasonKnown = !multiple || chosen.some(({ tel }) => !tel?.length)
  return reachable.length === 0 && chosen.length > 0 && isReasonKnown ? 'noPhone' : reachable
}

export type Device = 'ios' | 'android' | 'unknown'

export function detectDevice(userAgent: string): Device {
  if (/iPad|iPhone|iPod/.test(userAgent)) return 'ios'
  return /android/i.test(userAgent) ? 'android' : 'unknown'
}

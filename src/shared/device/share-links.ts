import { appConfig } from '../app-config'

/** The text holds the address to be shared. */
export const buildWhatsAppShareUrl = (text: string): string =>
  `https://${appConfig.shareHosts.whatsapp}/?text=${encodeURIComponent(text)}`

export const buildTelegramShareUrl = (url: string, text: string): string =>
  `https://${appConfig.shareHosts.telegram}/share/url?url=${encodeURIComponent(url)}&text=${encodeURIComponent(text)}`

/** The other site learns nothing of this page, and can't reach it. */
export function openInNewWindow(url: string): void {
  window.open(url, '_blank', 'noopener,noreferrer')
}

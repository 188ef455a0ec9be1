/** What can be typed into the wallet's gift code sheet. */
export const GIFT_CODES = { good: 'TORANJ-GIFT', expired: 'NOWRUZ-OLD', used: 'WELCOME' }

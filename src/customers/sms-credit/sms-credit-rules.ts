/*
 * Pure rules for showing SMS packages, phone numbers and usage states. Packages pass through the
 * normalizing step first, which gives each a string for a name; the subtitle relies on that when
 * it trims the name and searches it for the credit count. Digits are brought to one form for
 * comparing and turned into Persian ones for display.
 */
import { formatNumber, normalizeDigits, toPersianDigits } from '@/shared/digits'
import type { SmsPackage } from '@/shared/lib/api/openapi/records/sms'
import { i18n } from '@/texts'
import type { BadgeVariant } from '@/ui/Badge'

/** What is on sale, each once, in the order in which it is offered. */
export function normalizeSmsPackages(packages: readonly SmsPackage[]): SmsPackage[] {
  // Filtering comes before sorting, so of two active packages with one id the earlier in the
  // answer wins, whatever its `displayOrder`. `sort` works in place, but on the array made here,
  // so the caller's list keeps its order.
  return packages
    .filter(({ isActive }) => isActive)
    .filter(({ id }, index, active) => active.findIndex((other) => other.id === id) === index)
    .map((offer) => ({ ...offer, name: offer.name ?? '' }))
    .sort((a, b) => a.displayOrder - b.displayOrder)
}

/** Whether the text says by itself how many credits there are. */
export function mentionsCreditCount(text: string, count: number): boolean {
  const plain = normalizeDigits(text)
  // Both the grouped and the bare number are tried: for 1000, `۱٬۰۰۰ پیامک` and `1000 اعتبار` both
  // match. The number alone is not enough, so `بسته ۱۰۰۰` still gets its credits line.
  const hasCount = plain.includes(normalizeDigits(formatNumber(count))) || plain.includes(String(count))
  return hasCount && /اعتبار|پیامک/.test(plain)
}

/** The line under a package's name, which repeats nothing. */
export function buildPackageSubtitleParts({ name, smsCount, price, description }: SmsPackage): string[] {
  const note = description?.trim() ?? ''
  return [
    mentionsCreditCount(name, smsCount) ? '' : i18n.t('sms:packages.credits', { count: formatNumber(smsCount) }),
    i18n.t('sms:packages.price', { amount: formatNumber(price) }),
    note === name.trim() || mentionsCreditCount(note, smsCount) ? '' : note,
  ].filter(Boolean)
}

const SHOWN_DIGITS = 7
const MAX_STARS = 4

/**
 * Shows the first four and last three digits. The stars stop at four, so from eleven digits on
 * their number no longer tells the length. Below seven digits the two ends would overlap, and the
 * text is returned whole with its punctuation.
 */
export function maskPhoneNumber(phone: string): string {
  const digits = phone.replace(/\D/g, '')
  if (digits.length < SHOWN_DIGITS) return toPersianDigits(phone)
  const stars = '*'.repeat(Math.min(digits.length - SHOWN_DIGITS, MAX_STARS))
  return toPersianDigits(`${digits.slice(0, 4)}${stars}${digits.slice(-3)}`)
}

export function usageStatusBadgeVariant(status: string): BadgeVariant {
  if (status === 'failed') return 'destructive'
  return status === 'pending' ? 'warning' : 'success'
}

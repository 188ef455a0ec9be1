const PERSIAN_ZERO = 0x06f0
const ARABIC_ZERO = 0x0660

/** The same text with Persian digits, without grouping; empty for what the service has left out. */
export function toPersianDigits(value: number | string = ''): string {
  return String(value).replace(/[0-9]/g, (digit) => String.fromCharCode(PERSIAN_ZERO + Number(digit)))
}

/** The same text with Persian and Arabic digits turned into 0 to 9. */
export function normalizeDigits(text: string): string {
  return text.replace(/[۰-۹٠-٩]/g, (digit) => {
    const code = digit.charCodeAt(0)
    return String(code - (code >= PERSIAN_ZERO ? PERSIAN_ZERO : ARABIC_ZERO))
  })
}

const grouped = new Intl.NumberFormat('fa-IR')

/** A number for display: Persian digits, grouped by thousands. What was counted from a missing figure shows as none. */
export function formatNumber(value: number | bigint = 0): string {
  return grouped.format(Number.isNaN(value) ? 0 : value)
}

/** With the Persian decimal mark: "۴٫۳". A text keeps its closing zero. */
export function formatDecimal(value: number | string): string {
  return toPersianDigits(value).replace('.', '٫')
}

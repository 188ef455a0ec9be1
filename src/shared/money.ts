import { formatNumber } from './digits'

// The service counts in rials, people in toman.
const RIALS_PER_TOMAN = 10
const UNIT = 'تومان'

const short = new Intl.NumberFormat('fa-IR', { notation: 'compact', maximumFractionDigits: 1 })

export const convertRialsToToman = (rials: number): number => rials / RIALS_PER_TOMAN

export const convertTomanToRials = (toman: number): number => toman * RIALS_PER_TOMAN

/** An amount of rials as people read it, unit included: "۲۵۰٬۰۰۰ تومان". */
export function formatPrice(rials: number): string {
  return `${formatNumber(Math.round(convertRialsToToman(rials)))} ${UNIT}`
}

/** The same amount where room is short: "۱٫۲ میلیون تومان". */
export function formatCompactPrice(rials: number): string {
  return `${short.format(Math.round(convertRialsToToman(rials)))} ${UNIT}`
}

import { formatNumber } from './digits'

// The service counts in rials, people in toman.
const RIALS_PER_TOMAN = 10
const UNIT = 'تومان'

const short = new Intl.NumberFormat('fa-IR', { notation: 'compact', maximumFractionDigits: 1 })

export const convertRialsToToman = (rials: number): number => rials / RIALS_PER_TOMAN

export const convertTomanToRials = (toman: number): number => toman * RIALS_PER_TOMAN

/** An amount of rials as people read it, unit included: "۲۵۰٬۰۰۰ تومان", or where room is short "۱٫۲ میلیون تومان". */
export function formatPrice(rials = 0, { compact = false } = {}): string {
  const toman = Math.round(convertRialsToToman(rials)) || 0
  return `${compact ? short.format(toman) : formatNumber(toman)} ${UNIT}`
}

import { toPersianDigits } from '@/shared/digits'
import { formatJalaliDate } from '@/shared/jalali-date'

/** "یکشنبه ۲۰ اردیبهشت ۱۴۰۵ · ۱۲:۱۵" */
export const formatVisitStart = (start: string): string =>
  toPersianDigits(formatJalaliDate(start, 'dddd D MMMM YYYY · HH:mm'))

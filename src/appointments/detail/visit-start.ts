import { formatPersianDate } from '@/shared/jalali-date'

/** "یکشنبه ۲۰ اردیبهشت ۱۴۰۵ · ۱۲:۱۵" */
export const formatVisitStart = (start: string): string => formatPersianDate(start, 'dddd D MMMM YYYY · HH:mm')

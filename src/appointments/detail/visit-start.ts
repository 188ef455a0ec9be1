import { formatPersianDate } from '@/shared/time/jalali-date'

/** "یکشنبه ۲۰ اردیبهشت ۱۴۰۵ · ۱۲:۱۵" */
export const formatVisitStart = (start: string): string => formatPersianDate(start, 'dddd D MMMM YYYY · HH:mm')

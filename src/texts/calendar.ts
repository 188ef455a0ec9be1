/**
 * Labels the appointment calendar; none of the four takes a value.
 */
export const calendar = {
  title: 'نوبت‌ها',
  detail: 'جزئیات نوبت',
  viewToday: 'نوبت‌های امروز',
  selectedDate: 'روز انتخاب‌شده',
}

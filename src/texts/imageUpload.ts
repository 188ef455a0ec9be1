/**
 * Words the image cropper: its buttons, its upload errors and a queue counter that needs `current`
 * and `total`.
 */
export const imageUpload = {
  title: 'برش تصویر',
  approve: 'تأیید تصویر',
  cancel: 'انصراف',
  queue: 'تصویر {{current}} از {{total}}',
  zoomIn: 'بزرگ‌نمایی',
  zoomOut: 'کوچک‌نمایی',
  errors: {
    tooLarge: 'حجم تصویر باید حداکثر ۵ مگابایت باشد.',
    unsupportedType: 'فقط تصویر JPEG، PNG یا WebP قابل بارگذاری است.',
    unreadable: 'این تصویر قابل خواندن نیست. تصویر دیگری انتخاب کنید.',
  },
}

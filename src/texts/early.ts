/** Of texts that come with a page or a tour: those that show before its file is there. */
export const early = {
  blockedTimes: {
    title: 'زمان‌های بسته',
    form: { createTitle: 'ایجاد زمان بسته', editTitle: 'ویرایش زمان بسته' },
  },
  payment: { return: { title: 'نتیجه پرداخت' }, checkout: { title: 'پرداخت خرید' } },
  privacy: { title: 'حریم خصوصی و امنیت' },
  tours: { replay: 'نمایش راهنما' },
  smsCampaigns: {
    list: { title: 'پیامک گروهی' },
    create: { title: 'پیام جدید' },
    detail: { title: 'پیام گروهی' },
  },
}

/*
 * Holds the wording of the guided tours and hands it to i18next as soon as the module is loaded.
 * The table is plain data: the texts of the tour's own controls come first, then one group per
 * tour, whose entries word its single steps. The last line registers the whole under the `tours`
 * namespace, so whoever imports this module has no further call to make. Importing `addTexts` from
 * `./index` also fixes the order, because that module sets up i18next while it loads, before
 * anything here runs. Until this module is there, the `tours` namespace knows only what `early`
 * gives it.
 */
import { early } from './early'
import { addTexts } from './index'

/**
 * The spread brings in `replay`, so that its wording has one source and is still part of `typeof
 * tours`, from which index.ts derives the keys that compile. Renaming a key here therefore breaks
 * typed uses of the old name. The steps differ in shape, so a reader can't count on both texts: in
 * `appointmentStatus.actions`, `confirm` has only a title and `confirmReject` only a description,
 * while `settingsSchedule.hours` has `descriptionSolo` and `descriptionTeam` but no plain
 * `description`. `progress` needs both of its values: a `current` of 2 and a `total` of 5 give "2
 * از 5".
 */
export const tours = {
  next: 'بعدی',
  back: 'قبلی',
  done: 'متوجه شدم',
  later: 'بعداً',
  ...early.tours,
  close: 'بستن راهنما',
  progress: '{{current}} از {{total}}',
  addCustomer: {
    empty: {
      title: 'مشتری، شروع هر نوبت',
      description: 'هر نوبت برای یک مشتری ثبت می‌شود. از همین‌جا شروع کنید.',
    },
    create: {
      title: 'افزودن مشتری',
      description: 'پیش از افزودن، نام یا شماره را جستجو کنید تا مشتری تکراری نشود.',
    },
    identity: {
      title: 'نام و موبایل',
      description: 'فقط نام و شماره موبایل لازم است؛ بقیه را بعداً کامل کنید.',
    },
    save: {
      title: 'ذخیره مشتری',
      description: 'پس از ذخیره به فهرست برمی‌گردید. با روشن کردن گزینه نوبت، همان لحظه نوبت ثبت کنید.',
    },
  },
  dashboardIntro: {
    today: {
      title: 'امروز در یک نگاه',
      description: 'نوبت‌ها و درآمد امروز را اینجا ببینید.',
    },
    upcoming: {
      title: 'نوبت‌های بعدی',
      description: 'نزدیک‌ترین نوبت‌ها اینجاست. برای جزئیات، روی هر کدام بزنید.',
    },
    nav: {
      title: 'نوبت جدید و منو',
      description: 'از این نوار نوبت جدید ثبت کنید و به بخش‌های دیگر بروید.',
    },
  },
  bookAppointment: {
    schedule: {
      title: 'هفته کاری شما',
      description: 'نوبت‌های هر روز را اینجا ببینید و برای همان روز نوبت ثبت کنید.',
    },
    location: {
      title: 'شعبه',
      description: 'اول شعبه‌ای را که نوبت در آن انجام می‌شود انتخاب کنید.',
    },
    customer: {
      title: 'مشتری',
      description: 'مشتری را جستجو کنید یا همین‌جا مشتری جدید بسازید.',
    },
    service: {
      title: 'خدمت',
      description: 'یک یا چند خدمت برای این نوبت انتخاب کنید.',
      descriptionTeam: 'خدمت را انتخاب کنید و بگویید کدام همکار آن را انجام می‌دهد.',
    },
    datetime: {
      title: 'روز و ساعت',
      description:
        'روز و یک ساعت خالی را انتخاب کنید یا بگذارید برنامه اولین زمان خالی را پیدا کند. یادداشت اختیاری است.',
    },
    book: {
      title: 'ثبت نوبت',
      description: 'نوبت با این دکمه ثبت می‌شود. اگر اعتبار پیامک کافی نباشد، پیش از ثبت خبر می‌دهیم.',
    },
  },
  appointmentStatus: {
    status: {
      pending: {
        title: 'در انتظار تأیید',
        description: 'این نوبت هنوز قطعی نیست و منتظر تأیید شماست.',
      },
      scheduled: {
        title: 'نوبت ثبت شده',
        description: 'زمان این نوبت در برنامه رزرو شده است.',
      },
      confirmed: {
        title: 'نوبت تأیید شده',
        description: 'نوبت قطعی است و مشتری از زمان آن خبر دارد.',
      },
      started: {
        title: 'نوبت شروع شده',
        description: 'زمان نوبت رسیده است. پس از پایان کار، نتیجه را ثبت کنید.',
      },
      autoCompleted: {
        title: 'تکمیل خودکار',
        description: 'زمان نوبت گذشته و برنامه آن را انجام‌شده ثبت کرده است.',
      },
    },
    actions: {
      confirm: {
        title: 'پاسخ به درخواست',
      },
      confirmReject: {
        description: 'نوبت را تأیید یا رد کنید؛ نتیجه به مشتری خبر داده می‌شود.',
      },
      confirmCancel: {
        description: 'نوبت را تأیید کنید یا اگر ممکن نیست، لغوش کنید.',
      },
      cancel: {
        title: 'لغو نوبت',
        description: 'اگر مشتری نمی‌آید، نوبت را لغو کنید تا زمان آن آزاد شود.',
      },
      complete: {
        title: 'پایان نوبت',
        description: 'پس از انجام خدمت، «اتمام خدمات» را بزنید تا نوبت در گزارش‌ها حساب شود.',
      },
      completeNoShow: {
        title: 'نتیجه نوبت',
        description: 'خدمت انجام شد؟ «اتمام خدمات» را بزنید. اگر مشتری نیامد، عدم حضور را ثبت کنید.',
      },
      autoComplete: {
        title: 'تأیید نتیجه',
        description: 'اگر خدمت واقعاً انجام شده، با «اتمام خدمات» آن را تأیید کنید.',
      },
    },
    reschedule: {
      title: 'تغییر زمان',
      description: 'برای جابه‌جا کردن نوبت لازم نیست آن را لغو کنید؛ فقط زمانش را تغییر دهید.',
    },
  },
  pendingConfirmations: {
    list: {
      title: 'درخواست‌های آنلاین',
      description: 'نوبت‌هایی که مشتریان از وب‌سایت گرفته‌اند اینجا منتظر تأیید شما هستند.',
    },
  },
  settingsOverview: {
    business: {
      title: 'کسب‌وکار',
      description: 'پروفایل، خدمات، پرسنل و ساعات کاری را اینجا تنظیم کنید.',
    },
    presence: {
      title: 'وب‌سایت',
      description: 'وب‌سایت و نوبت‌گیری آنلاین را از اینجا مدیریت کنید.',
    },
    analyze: {
      title: 'گزارش‌ها',
      description: 'درآمد، نوبت‌ها و عملکرد سالن را بررسی کنید.',
    },
    communication: {
      title: 'پیامک',
      description: 'اعتبار پیامک و پیام‌های خودکار مشتریان اینجاست.',
    },
    account: {
      title: 'حساب و کیف پول',
      description: 'موجودی کیف پول کسب‌وکار را ببینید و افزایش دهید.',
    },
    support: {
      title: 'پشتیبانی',
      description: 'هر جا سؤالی داشتید، از اینجا کمک بگیرید.',
    },
  },
  settingsBusinessProfile: {
    branding: {
      title: 'نام و لوگو',
      description: 'مشتریان کسب‌وکار شما را با این نام و تصویر می‌شناسند.',
    },
    contact: {
      title: 'راه‌های تماس',
      description: 'شماره و آدرس را کامل کنید تا مشتری راحت پیدایتان کند.',
    },
  },
  customerProfile: {
    hero: {
      title: 'پرونده مشتری',
      description: 'نام، شماره و خلاصه مراجعه‌های مشتری اینجاست.',
    },
    appointments: {
      title: 'نوبت‌های مشتری',
      description: 'نوبت‌های آینده و گذشته او را ببینید.',
    },
    vip: {
      title: 'مشتری ویژه',
      description: 'مشتریان مهم را نشان‌دار کنید تا زود پیدایشان کنید.',
    },
    book: {
      title: 'نوبت برای همین مشتری',
      description: 'با این دکمه، نوبت جدید با نام او شروع می‌شود.',
    },
  },
  followUpDue: {
    list: {
      title: 'زمان پیگیری',
      description: 'زمان ترمیم این مشتریان رسیده است. تماس بگیرید یا نوبت ثبت کنید.',
    },
    filters: {
      title: 'فیلتر پیگیری‌ها',
      description: 'فهرست را بر اساس خدمت یا وضعیت نوبت فیلتر کنید.',
    },
  },
  schedulingResources: {
    list: {
      title: 'اتاق‌ها و تجهیزات',
      description: 'امکانات هر شعبه را اینجا ببینید.',
    },
    create: {
      title: 'افزودن امکانات',
      description: 'اتاق یا دستگاه را ثبت کنید تا دو نوبت هم‌زمان آن را نگیرند.',
    },
  },
  settingsServices: {
    list: {
      title: 'خدمات سالن',
      description: 'خدماتی که مشتریان می‌توانند برایشان نوبت بگیرند.',
    },
    create: {
      title: 'خدمت جدید',
      description: 'خدمت را از فهرست آماده انتخاب کنید یا خودتان نام‌گذاری کنید.',
    },
    basics: {
      title: 'نام، مدت و قیمت',
      description: 'مدت خدمت، زمان‌های خالی را تعیین می‌کند و قیمت در گزارش‌ها حساب می‌شود.',
    },
    staff: {
      title: 'چه کسی انجام می‌دهد؟',
      description: 'همکارانی را که این خدمت را انجام می‌دهند انتخاب کنید.',
    },
  },
  settingsLocations: {
    list: {
      title: 'شعبه‌ها',
      description: 'محل‌هایی که در آن‌ها خدمت می‌دهید.',
    },
    create: {
      title: 'شعبه جدید',
      description: 'با افزودن شعبه، نوبت‌های آن را جدا مدیریت کنید.',
    },
  },
  settingsPersonnel: {
    list: {
      title: 'تیم شما',
      description: 'همکاران، خدمات و دسترسی‌هایشان را اینجا ببینید.',
    },
    invite: {
      title: 'دعوت همکار',
      description: 'با شماره موبایل دعوت کنید؛ لینک دعوت پیامک می‌شود.',
    },
  },
  settingsSchedule: {
    hours: {
      title: 'ساعات کاری',
      descriptionSolo: 'روزها و ساعت‌های باز بودن سالن را مشخص کنید. نوبت فقط در این ساعت‌ها ثبت می‌شود.',
      descriptionTeam: 'ساعت‌هایی را که خودتان کار می‌کنید مشخص کنید.',
    },
    holiday: {
      title: 'تعطیلی سالن',
      description: 'برای روزهای تعطیل، زمان بسته ثبت کنید تا کسی نوبت نگیرد.',
    },
    timeOff: {
      title: 'مرخصی',
      description: 'وقتی نیستید، زمان بسته ثبت کنید تا نوبتی به شما نرسد.',
    },
    save: {
      title: 'ذخیره ساعت‌ها',
      description: 'تغییرها پس از ذخیره در نوبت‌گیری اعمال می‌شوند.',
    },
  },
  settingsWebsitePublish: {
    status: {
      title: 'انتشار وب‌سایت',
      description: 'وقتی فعال باشد، مشتریان وب‌سایت را می‌بینند و آنلاین نوبت می‌گیرند.',
    },
    link: {
      title: 'آدرس وب‌سایت',
      description: 'این آدرس را در شبکه‌های اجتماعی و کارت ویزیت بگذارید.',
    },
  },
  settingsBooking: {
    autoApprove: {
      title: 'تأیید خودکار',
      description: 'با روشن کردن آن، نوبت‌های آنلاین بدون بررسی شما تأیید می‌شوند.',
    },
    minNotice: {
      title: 'حداقل فاصله',
      description: 'مشخص کنید مشتری دست‌کم چند ساعت زودتر باید نوبت بگیرد.',
    },
    maxAdvance: {
      title: 'تا چند روز جلوتر؟',
      description: 'مشخص کنید مشتری برای چند روز آینده می‌تواند نوبت بگیرد.',
    },
  },
  settingsAppearance: {
    look: {
      title: 'ظاهر وب‌سایت',
      description: 'رنگ و تصویرها را با حال‌وهوای سالن هماهنگ کنید.',
    },
  },
  settingsWallet: {
    balance: {
      title: 'موجودی کیف پول',
      description: 'این موجودی به ریال است و از اعتبار پیامک جداست.',
    },
  },
  settingsSms: {
    credits: {
      title: 'اعتبار پیامک',
      description: 'این عدد تعداد پیامک است، نه مبلغ.',
    },
    packages: {
      title: 'بسته‌های پیامک',
      description: 'بسته را با موجودی کیف پول بخرید.',
    },
  },
  settingsNotifications: {
    events: {
      title: 'پیامک‌های خودکار',
      description: 'هر پیامک خودکار اعتبار مصرف می‌کند؛ فقط آن‌هایی را که لازم دارید روشن بگذارید.',
    },
  },
  settingsReports: {
    income: {
      title: 'این عدد از کجا می‌آید؟',
      description: 'نوبت‌های انجام‌شده با قیمت فعلی خدمات حساب می‌شوند.',
    },
    range: {
      title: 'بازه گزارش',
      description: 'بازه را عوض کنید تا همه نمودارها به‌روز شوند.',
    },
  },
}

addTexts('tours', tours)

import { SPECIALIST_CODES } from '../permissions'
import type { Records } from '../salon'

/** With names that don't fit a row, and two people who never gave theirs. */
const NAMES = [
  'آزاده رستمی',
  'بهاره کیانی',
  'فاطمه‌سادات موسوی‌نژاد طباطبایی اصفهانی‌پور',
  'ترانه صدر',
  '',
  'ثمین فرهادی',
  'حنانه اکبری',
  'درسا نیک‌نام',
  'رؤیا بهرامی',
  'ژاله مقدم',
  'ساناز',
  'شبنم قاسمی',
  'صبا میرزایی',
  'طناز شریفی',
  'سیده‌معصومه حاجی‌میرزاآقاخانی دولت‌آبادی',
  'غزل امیری',
  'فرناز توکلی',
  '',
  'کیمیا زمانی',
  'گلاره سلطانی',
  'لادن عباسی',
  'مرجان حیدری',
  'نیلوفر پاکزاد',
  'هستی جلالی',
]

/** The colleagues who make a team thirty strong. Each does a few of the services from the end of the price list. */
export function addLargeTeam(records: Records, businessId: string, createdAt: string): void {
  const serviceIds = records.services.where('businessId', businessId).map(({ id }) => id)
  NAMES.forEach((name, index) => {
    const word = `colleague-${index + 1}`
    const user = records.users.put({
      id: `user-${word}`,
      name,
      phone: `0912555${1001 + index}`,
      email: null,
      isEmailVerified: false,
      status: 'active',
      passwordHash: null,
      referralCode: `COLLEAGUE${index + 1}`,
      createdAt,
    })
    records.members.put({
      id: `member-${word}`,
      businessId,
      userId: user.id,
      isActive: true,
      description: null,
      notes: null,
      createdAt,
      permissions: SPECIALIST_CODES,
      serviceIds: serviceIds.slice(-4 - index, -1 - index),
      schedule: [],
    })
  })
}

import * as accounts from '../accounts'
import { DAY_MS, toIso } from '../clock'
import { openBusiness } from '../endpoints/business'
import { PERMISSION_CODES, type PermissionCode, RECEPTIONIST_CODES, SPECIALIST_CODES } from '../permissions'
import { hashPassword, Records, type StoredUser } from '../salon'

export type SeedKind = 'usual' | 'busy'

export const MAIN_BUSINESS_ID = 'business-toranj'
export const SECOND_BUSINESS_ID = 'business-yas'

export function buildSeed(_kind: SeedKind, now: number): Records {
  const records = new Records()
  const longAgo = toIso(now - 400 * DAY_MS)

  const addUser = (id: string, { name, phone, password }: { name: string; phone: string; password: string | null }) =>
    records.users.put({
      id,
      name,
      phone,
      email: null,
      isEmailVerified: false,
      status: 'active',
      passwordHash: password && hashPassword(id, password),
      referralCode: `ref-${id.slice('user-'.length)}`,
      createdAt: longAgo,
    })

  const addMember = (user: StoredUser, permissions: readonly PermissionCode[], description: string | null) =>
    records.members.put({
      id: `member-${user.id.slice('user-'.length)}`,
      businessId: MAIN_BUSINESS_ID,
      userId: user.id,
      isActive: true,
      description,
      notes: null,
      createdAt: longAgo,
      permissions,
      serviceIds: [],
      schedule: [],
    })

  const owner = addUser('user-negar', accounts.owner)
  openBusiness(records, owner, longAgo, {
    id: MAIN_BUSINESS_ID,
    name: 'سالن زیبایی ترنج',
    slug: 'toranj',
    description: 'رنگ و مش، کوتاهی، ناخن، پوست و آرایش عروس',
    address: 'تهران، سعادت‌آباد، خیابان سرو غربی، پلاک ۱۲',
    latitude: 35.7838,
    longitude: 51.3654,
  })
  openBusiness(records, owner, longAgo, { id: SECOND_BUSINESS_ID, name: 'ناخن‌سرای یاس', slug: 'yas-nail' })
  addMember(addUser('user-mahsa', accounts.manager), PERMISSION_CODES, 'مدیر سالن')
  addMember(addUser('user-elham', accounts.receptionist), RECEPTIONIST_CODES, 'پذیرش')
  addMember(addUser('user-shiva', accounts.specialist), SPECIALIST_CODES, 'رنگ، مش و کراتین')
  addMember(addUser('user-parisa', accounts.secondSpecialist), SPECIALIST_CODES, 'ناخن و مژه')
  addUser('user-mina', accounts.newcomer)
  addUser('user-samira', accounts.withoutPassword)
  records.users.put({ ...addUser('user-leila', accounts.suspended), status: 'suspended' })
  return records
}

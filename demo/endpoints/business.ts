/*
 * Creates businesses, lists those a user belongs to, and reads and changes their settings and
 * online booking page. openBusiness builds the first records of a business, and the routes then
 * replace the business record whole, merging the sent fields over the stored ones. Settings and
 * booking rules are separate parts of that record; toBooking joins them into what the booking page
 * shows. The slug is stored with the settings but has a route of its own, because it must be
 * unique among businesses.
 */
import { z } from 'zod'
import type { BookingSettings } from '@/shared/lib/api/openapi/records/booking'
import type { BusinessSettings, BusinessSummary } from '@/shared/lib/api/openapi/records/business'
import { DAY_MS } from '../clock'
import { created } from '../http/answer'
import { type Endpoint, inBusiness, requireActive, signedIn } from '../http/endpoint'
import { Refusal } from '../http/refusal'
import { PERMISSION_CODES } from '../permissions'
import { newId, type Records, type StoredBusiness, type StoredUser } from '../salon'

const MAX_ADVANCE_MS = 365 * DAY_MS
const MAX_NOTICE_MS = 7 * DAY_MS
const WELCOME_SMS_CREDITS = 50

const image = z.string().nullable()
/**
 * Accepts 00:00 to 23:59 with a two-digit hour, so 8:00 has to be sent as 08:00.
 */
const timeOfDay = z.string().regex(/^([01]\d|2[0-3]):[0-5]\d$/, 'ساعت معتبر نیست.')
const name = z.string().trim().min(1, 'نام کسب‌وکار را وارد کنید.').max(255)
/**
 * Each field is optional, and null is accepted only where the schema says nullable. z.object drops
 * keys it does not list, so id and slug cannot be changed by this patch.
 */
const settingsPatch = z
  .object({
    name,
    description: z.string().max(2000),
    phone: z.string().max(20),
    address: z.string().max(255),
    latitude: z.number().min(-90).max(90).nullable(),
    longitude: z.number().min(-180).max(180).nullable(),
    logoImage: image,
    coverImage: image,
    galleryImages: z.array(z.string()),
    colorSchema: z.enum([
      'green-gold',
      'navy-champagne',
      'burgundy-rose',
      'mocha-cream',
      'ocean-sand',
      'graphite-amber',
    ]),
    smsSilenceWindowEnabled: z.boolean(),
    smsSilenceWindowStart: timeOfDay,
    smsSilenceWindowEnd: timeOfDay,
  })
  .partial()

/**
 * Both advance limits are in whole milliseconds, from 0 to seven days for minAdvance and from one
 * day to 365 for maxAdvance.
 */
const bookingPatch = z
  .object({
    isActive: z.boolean(),
    allowSelectStaff: z.boolean(),
    allowSelectLocation: z.boolean(),
    minAdvance: z.int().min(0).max(MAX_NOTICE_MS),
    maxAdvance: z.int().min(DAY_MS).max(MAX_ADVANCE_MS),
  })
  .partial()

/**
 * Lower-cases before the pattern runs, so "My-Salon" is stored as my-salon. The lookahead limits
 * the length to 3 to 50; the rest allows single hyphens between letters or digits, so "-salon" and
 * "my--salon" fail. null takes the slug away.
 */
const slugSchema = z
  .string()
  .trim()
  .toLowerCase()
  .regex(/^(?=.{3,50}$)[a-z0-9]+(-[a-z0-9]+)*$/, 'این نام قابل استفاده نیست.')
  .nullable()

/**
 * Ownership is decided by ownerId alone; the permissions of the member record play no part in it.
 */
function toSummary({ ownerId, settings }: StoredBusiness, userId: string): BusinessSummary {
  const isOwner = ownerId === userId
  return { id: settings.id, name: settings.name, slug: settings.slug, access: isOwner ? 'owner' : 'member', isOwner }
}

/**
 * Title, texts and images come from the settings, so changing those changes the booking page too.
 */
const toBooking = ({ settings, booking }: StoredBusiness): BookingSettings => ({
  isActive: booking.isActive,
  slug: settings.slug,
  profile: {
    title: settings.name,
    about: settings.description,
    logo: settings.logoImage,
    cover: settings.coverImage,
    gallery: settings.galleryImages ?? [],
  },
  rules: booking.rules,
})

/** A business with nothing in it but its owner. */
export function openBusiness(
  records: Records,
  owner: StoredUser,
  createdAt: string,
  about: Partial<BusinessSettings> & { name: string },
): StoredBusiness {
  // A caller may fix the id through about; otherwise a new one is made. The same id links the
  // member, the business and its settings.
  const id = about.id ?? newId()
  // The owner needs a member record too, since GET /business finds businesses through members. Its
  // id follows from the business id: for "b1" it is "b1-owner".
  records.members.put({
    id: `${id}-owner`,
    businessId: id,
    userId: owner.id,
    isActive: true,
    description: null,
    notes: null,
    createdAt,
    permissions: PERMISSION_CODES,
    serviceIds: [],
    schedule: [],
  })
  // about is spread after the defaults and wins over them. A key present with the value undefined
  // would also replace its default, so callers should leave out what they do not know. Online
  // booking starts switched off, and the opening hours start empty.
  return records.businesses.put({
    id,
    ownerId: owner.id,
    createdAt,
    settings: {
      id,
      slug: null,
      description: '',
      phone: owner.phone,
      address: '',
      latitude: null,
      longitude: null,
      logoImage: null,
      coverImage: null,
      galleryImages: [],
      colorSchema: 'green-gold',
      smsSilenceWindowEnabled: false,
      smsSilenceWindowStart: '22:00',
      smsSilenceWindowEnd: '08:00',
      ...about,
    },
    booking: {
      isActive: false,
      rules: { allowSelectStaff: true, allowSelectLocation: false, minAdvance: 0, maxAdvance: 30 * DAY_MS },
    },
    schedule: [],
    smsCredits: WELCOME_SMS_CREDITS,
    wallet: { charged: 0, gifted: 0 },
  })
}

/**
 * GET /business leaves out inactive memberships, and the empty array in flatMap drops a membership
 * whose business is no longer stored.
 */
export const businessEndpoints: readonly Endpoint[] = [
  signedIn('GET /business', ({ salon, user }) =>
    salon.members
      .where('userId', user.id)
      .filter((member) => member.isActive)
      .flatMap((member) => salon.businesses.get(member.businessId) ?? [])
      .map((business) => toSummary(business, user.id)),
  ),

  signedIn('POST /business', ({ salon, user, read }) => {
    requireActive(user)
    const about = read(z.object({ name, description: z.string().max(2000).nullish() }))
    // The body may carry null or nothing, while the settings hold text, so both become an empty
    // string.
    const description = about.description ?? ''
    const business = openBusiness(salon, user, salon.clock.iso(), { name: about.name, description })
    return created({ ...business.settings, ...toSummary(business, user.id) })
  }),

  inBusiness('GET', 'member', ({ business }) => business.settings),

  inBusiness('PATCH', 'business.settings.update', ({ salon, business, read }) => {
    // The merge is shallow: a sent galleryImages replaces the whole list, and fields not sent keep
    // their values.
    const settings = { ...business.settings, ...read(settingsPatch) }
    return salon.businesses.put({ ...business, settings }).settings
  }),

  inBusiness('GET /booking', 'business.settings.read', ({ business }) => toBooking(business)),

  inBusiness('PATCH /booking', 'business.settings.update', ({ salon, business, read }) => {
    // isActive is stored beside the rules, not in them, so it is split off here. The default
    // applies only when it was not sent; an explicit false stays false. Sending just maxAdvance
    // leaves the other rules as they were.
    const { isActive = business.booking.isActive, ...rules } = read(bookingPatch)
    const booking = { isActive, rules: { ...business.booking.rules, ...rules } }
    return toBooking(salon.businesses.put({ ...business, booking }))
  }),

  inBusiness('PATCH /booking/slug', 'business.settings.update', ({ salon, business, read }) => {
    const { slug } = read(z.object({ slug: slugSchema }))
    // Leaves the business itself out, so saving its present slug again is no conflict. A null slug
    // skips the check, as any number of businesses may have none.
    if (slug && salon.businesses.all().some(({ id, settings }) => settings.slug === slug && id !== business.id)) {
      throw new Refusal(409, 'BOOKING_SLUG_TAKEN', 'این نشانی را کسب‌وکار دیگری برداشته است.')
    }
    return toBooking(salon.businesses.put({ ...business, settings: { ...business.settings, slug } }))
  }),
]

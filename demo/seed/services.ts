import { catalogue } from '../catalogue'
import type { StoredService } from '../salon'

/**
 * Name in the catalogue, price in toman, who does it. At these prices nobody of the team earns less than half of what
 * the best one does in a month, which the personnel report would mark in red.
 */
const PRICE_LIST = [
  ['haircut', 'کوتاهی مو', 450_000, 'negar shiva'],
  ['blowdry', 'براشینگ', 300_000, 'negar shiva'],
  ['haircut-blowdry', 'کوتاهی و براشینگ', 650_000, 'negar shiva'],
  ['keratin', 'کراتین مو', 2_200_000, 'shiva'],
  ['hair-care', 'احیای مو', 1_000_000, 'shiva'],
  ['color', 'رنگ کامل مو', 1_600_000, 'shiva'],
  ['highlight', 'مش', 2_400_000, 'shiva'],
  ['ombre', 'آمبره', 3_600_000, 'shiva'],
  ['manicure', 'مانیکور', 600_000, 'parisa'],
  ['pedicure', 'پدیکور', 700_000, 'parisa'],
  ['nails', 'کاشت ناخن', 1_800_000, 'parisa'],
  ['gel-polish', 'لاک ژل', 600_000, 'parisa'],
  ['nail-art', 'طراحی ناخن', 350_000, 'parisa'],
  ['lashes', 'اکستنشن مژه', 1_700_000, 'parisa'],
  ['lash-lift', 'لیفت مژه', 1_100_000, 'parisa'],
  ['eyebrows', 'اصلاح ابرو', 250_000, 'parisa negar'],
  ['brow-lamination', 'لمینت ابرو', 1_000_000, 'parisa'],
  ['facial-cleansing', 'پاک‌سازی پوست', 1_100_000, 'negar'],
  ['facial', 'فیشیال', 1_400_000, 'negar'],
  ['makeup', 'آرایش مجلسی', 2_500_000, 'negar'],
  ['updo', 'شینیون', 1_200_000, 'negar shiva'],
  ['bridal', 'آرایش عروس', 12_000_000, 'negar'],
] as const

/** Follow-ups: what they follow, minutes, toman, and the days until they fall due. */
const FOLLOW_UPS = [
  ['root-color', 'ترمیم ریشه', 'color', 75, 900_000, 35],
  ['nails-refill', 'ترمیم کاشت ناخن', 'nails', 75, 1_200_000, 21],
  ['lashes-refill', 'ترمیم اکستنشن مژه', 'lashes', 60, 1_100_000, 21],
] as const

/** With the words for those who do it. */
export type OfferedService = StoredService & { staff: readonly string[] }

export function makeServices(businessId: string, createdAt: string, only: (name: string) => boolean): OfferedService[] {
  const items = catalogue.flatMap(({ id, items }) => items.map((item) => ({ ...item, categoryId: id })))
  const shared = { businessId, description: null, isActive: true, createdAt, updatedAt: createdAt }
  const offered = PRICE_LIST.filter(([key]) => only(key)).map(([key, name, toman, staff]): OfferedService => {
    const item = items.find((one) => one.name === name)
    return {
      ...shared,
      id: `${businessId}-${key}`,
      name,
      duration: item?.suggestedDurationMinutes ?? 30,
      price: toman * 10,
      categoryId: item?.categoryId,
      sourceCatalogItemId: item?.id,
      staff: staff.split(' '),
    }
  })
  const followUps = FOLLOW_UPS.flatMap(([key, name, base, duration, toman, intervalDays]): OfferedService[] => {
    const parent = offered.find(({ id }) => id === `${businessId}-${base}`)
    if (!parent) return []
    const { staff, categoryId } = parent
    const price = toman * 10
    const baseServiceId = parent.id
    return [
      { ...shared, id: `${businessId}-${key}`, name, duration, price, baseServiceId, intervalDays, categoryId, staff },
    ]
  })
  return [...offered, ...followUps]
}

/** The list drawn out to the given length, as salons do that name every variant. */
export function addVariants(services: readonly OfferedService[], length: number): OfferedService[] {
  const models = services.filter(({ baseServiceId }) => !baseServiceId)
  const variants = Array.from({ length: length - services.length }, (_, index) => {
    const model = models[index % models.length]
    const number = Math.floor(index / models.length) + 2
    return (
      model && { ...model, id: `${model.id}-${number}`, name: `${model.name} ${number}`, sourceCatalogItemId: null }
    )
  })
  return [...services, ...variants.filter((variant) => variant !== undefined)]
}

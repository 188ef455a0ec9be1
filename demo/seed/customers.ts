/*
 * Draws the customers of a business from fixed lists of names, with everything that varies taken
 * from the Random passed in. Their createdAt matters beyond display: makeVisits books only
 * customers who were there by the start of the day.
 */
import { DAY_MS, toIso } from '../clock'
import type { StoredCustomer } from '../salon'
import type { Random } from './random'

/**
 * Spaces part names as commas do, so a name of two words would become two. Trimming first avoids
 * empty entries at the ends.
 */
const split = (names: string): string[] => names.trim().split(/[،\s]+/)

const WOMEN = split(`
  زهرا، فاطمه، مریم، نرگس، سارا، نازنین، الناز، شیرین، مهسا، پریسا، نیلوفر، آتنا، یاسمن، هستی، ترانه، سپیده، رویا، نگین،
  ملیکا، آیدا، بهاره، پگاه، شادی، غزل، ژینا، کیمیا، لاله، مونا، نسرین، هانیه، سحر، رها، مهناز، فرزانه، آرزو، تینا
`)
const MEN = split('علی، رضا، امیر، آرش، کامران، سینا، بهزاد، پویا')
const FAMILIES = split(`
  محمدی، حسینی، رضایی، کریمی، موسوی، جعفری، صادقی، رحیمی، ابراهیمی، قاسمی، حیدری، نوری، یوسفی، سلیمانی، زارع، شریفی،
  کاظمی، بهرامی، توکلی، نجفی، عباسی، امینی، فرهادی، اکبری، صالحی، باقری، خسروی، میرزایی، پناهی، شفیعی، طاهری، مقدم،
  راد، کیانی، دانشور، سهرابی، بیات، معتمد، فلاحی، ستوده
`)
const NOTES = [
  'به رنگ‌های آمونیاک‌دار حساسیت دارد.',
  'عصرها را ترجیح می‌دهد.',
  'همیشه با دخترش می‌آید.',
  'قهوه بدون شکر.',
] as const

/** Regulars of many years and newcomers of last week, the newest with the highest number. */
export function makeCustomers(random: Random, businessId: string, count: number, now: number): StoredCustomer[] {
  return Array.from({ length: count }, (_, index) => {
    const isMan = random.chance(0.06)
    const given = random.pick(isMan ? MEN : WOMEN)
    // Of 400 customers the first is 900 days old, the one at index 200 only 225, and the last a
    // few minutes; the 0.2 added below puts even that one about five hours back.
    const age = (1 - index / count) ** 2 * 900
    // Steps of 7919 keep the last seven digits of the phone distinct, even once the sum outgrows
    // them: index 1137 gives 10,003,903 and so 0003903.
    return {
      id: `${businessId}-customer-${index + 1}`,
      businessId,
      name: `${given} ${random.pick(FAMILIES)}`,
      // Now and then somebody leaves no number; no message can reach them.
      phone: random.chance(0.02) ? null : `09${random.between(10, 39)}${String(1_000_000 + index * 7919).slice(-7)}`,
      email: null,
      gender: isMan ? 'male' : 'female',
      birthdate: random.chance(0.4)
        ? toIso(Date.UTC(random.between(1965, 2005), random.between(0, 11), random.between(1, 28)))
        : null,
      notes: random.chance(0.08) ? random.pick(NOTES) : null,
      isVip: random.chance(0.1),
      createdAt: toIso(now - (age + 0.2) * DAY_MS),
    }
  })
}

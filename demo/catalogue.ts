/*
 * Builds the list of standard services from a plain table of categories, names and minutes. Ids
 * and sort orders come from the position in the table, so inserting or reordering entries gives
 * later ones different ids; adding at the end leaves the existing ids alone.
 */
import type { ServiceCatalogCategory } from '@/shared/lib/api/openapi/records/services'

/** The standard services that every business can pick from: name and usual minutes, where there are any. */
const ITEMS: Record<string, Record<string, number | null>> = {
  مو: { 'کوتاهی مو': 45, براشینگ: 30, 'کوتاهی و براشینگ': 60, 'کراتین مو': 150, 'احیای مو': 90, 'ویتامینه مو': 45 },
  'رنگ و مش': { 'رنگ کامل مو': 120, 'رنگ ریشه': 75, مش: 180, آمبره: 180, لایت: 150 },
  ناخن: { مانیکور: 45, پدیکور: 60, 'کاشت ناخن': 120, 'لاک ژل': 45, 'طراحی ناخن': 30 },
  'مژه و ابرو': { 'اکستنشن مژه': 105, 'لیفت مژه': 60, 'اصلاح ابرو': 20, 'لمینت ابرو': 45, میکروبلیدینگ: 120 },
  پوست: { 'پاک‌سازی پوست': 60, فیشیال: 75, 'ماساژ صورت': 30, هیدرودرمی: 60 },
  'آرایش و شینیون': { 'آرایش مجلسی': 75, شینیون: 60, 'آرایش عروس': 240, 'بافت مو': null },
  اپیلاسیون: { 'اپیلاسیون صورت': 20, 'اپیلاسیون دست': 30, 'اپیلاسیون پا': 45 },
  سایر: {},
}

/**
 * Positions count from 1: the second item of the third category becomes catalogue-3-2. Missing
 * minutes stay null, and an empty category is still listed.
 */
export const catalogue: readonly ServiceCatalogCategory[] = Object.entries(ITEMS).map(([name, items], place) => ({
  id: `category-${place + 1}`,
  name,
  sortOrder: place + 1,
  items: Object.entries(items).map(([name, suggestedDurationMinutes], index) => ({
    id: `catalogue-${place + 1}-${index + 1}`,
    name,
    suggestedDurationMinutes,
    sortOrder: index + 1,
  })),
}))

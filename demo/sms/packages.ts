/*
 * Keeps the SMS packages on sale in a table of their own, seeds it from a fixed list and lists it
 * for the salon as it stands. A package that is switched off is listed too, with isActive false,
 * so whoever reads the list has to look at that flag.
 */
import type { SmsPackage } from '@/shared/lib/api/openapi/records/sms'
import { type Endpoint, inBusiness } from '../http/endpoint'
import { defineTable, type Records } from '../salon'

/** What is on sale, the same for every business. */
export const smsPackages = defineTable<SmsPackage>()

const PACKAGES: Omit<SmsPackage, 'displayOrder'>[] = [
  { id: 'sms-500', name: 'بسته برنزی', smsCount: 500, price: 2_000_000, isActive: true },
  { id: 'sms-1000', name: 'بسته نقره‌ای', smsCount: 1000, price: 3_800_000, description: 'پرفروش‌ترین', isActive: true },
  { id: 'sms-5000', name: 'بسته طلایی', smsCount: 5000, price: 17_000_000, isActive: true },
  { id: 'sms-nowruz', name: 'بسته نوروزی', smsCount: 2000, price: 6_000_000, isActive: false },
]

export function seedSmsPackages(records: Records): void {
  // The place in the list becomes displayOrder: sms-500 gets 0 and sms-nowruz gets 3, so moving an
  // entry changes its order.
  for (const [displayOrder, offer] of PACKAGES.entries()) smsPackages(records).put({ ...offer, displayOrder })
}

export const smsPackageEndpoints: readonly Endpoint[] = [
  // The checkout names the package to whoever may pay for it.
  inBusiness('GET /sms/packages', ['sms.view', 'accounting.view'], ({ salon }) => smsPackages(salon).all()),
]

/*
 * Keeps one settings record for each business, under the business's own id: the card that
 * transfers go to, the default deposit, and the rules for collecting and cancelling. Saving the
 * card creates the record if need be, while the two smaller changes are refused until there is
 * one.
 */
import { z } from 'zod'
import type { BusinessCall } from '../http/endpoint'
import { atDesk, MAY, positiveRials, refuse } from './desk'
import { type StoredSettings, settings } from './entries'

/**
 * The deposit has to be a multiple of 10,000 rials: 1,000,000 passes and 1,005,000 doesn't.
 */
const cardSchema = z.object({
  cardNumber: z.string().regex(/^\d{16}$/, 'شمارهٔ کارت باید ۱۶ رقم باشد.'),
  accountHolderName: z.string().trim().min(1, 'نام صاحب حساب را بنویسید.'),
  defaultDepositBaseRials: positiveRials.multipleOf(10_000, 'بیعانه باید مضربی از ۱٬۰۰۰ تومان باشد.'),
})

const choice = z.enum(['KEEP_DEPOSIT', 'REFUND_DEPOSIT', 'MANAGER_DECISION'])

/**
 * Rules for a business that saves its card for the first time. PUT spreads them before the stored
 * record and the new card after it, so a changed card keeps rules chosen earlier.
 */
export const FIRST_RULES = {
  isActive: true,
  onlineCollectionMode: 'none',
  cancellationPolicy: { onCustomerCancel: 'MANAGER_DECISION', onSalonCancel: 'MANAGER_DECISION' },
} as const

/**
 * The merge is shallow: a new cancellationPolicy replaces the old one whole, which is why its
 * schema asks for both parts.
 */
function changeRules({ salon, business }: BusinessCall, changes: Partial<StoredSettings>) {
  const stored = settings(salon).get(business.id)
  if (!stored) throw refuse('SETTINGS_MISSING', 'کارت مقصد ثبت نشده است.', 422)
  return settings(salon).put({ ...stored, ...changes })
}

export const settingsEndpoints = [
  atDesk('GET /settings', MAY.configure, ({ salon, business }) => settings(salon).get(business.id)),

  atDesk('PUT /settings', MAY.configure, ({ salon, business: { id }, read }) =>
    settings(salon).put({ id, ...FIRST_RULES, ...settings(salon).get(id), ...read(cardSchema) }),
  ),

  atDesk('PATCH /settings/collection-mode', MAY.configure, (call) =>
    changeRules(call, call.read(z.object({ onlineCollectionMode: z.enum(['none', 'card_to_card']) }))),
  ),

  atDesk('PATCH /settings/cancellation-policy', MAY.configure, (call) =>
    changeRules(call, { cancellationPolicy: call.read(z.object({ onCustomerCancel: choice, onSalonCancel: choice })) }),
  ),
]

/*
 * Follows one phone number through a night with the silence window switched on, checking at each
 * step both the outcome and the number of stored messages, and twice the credits left. The steps
 * share one salon and build on each other, so their order matters.
 */
import { expect, test } from 'vitest'
import { sendSms } from '../messages'
import { Salons } from '../salons'
import { MAIN } from '../seed/businesses'

const inTehran = (time: string) => Date.parse(`2026-05-${time}:00+03:30`)

test('in the silence window a customer’s message waits for the morning and is paid for then', () => {
  const salon = new Salons().start('night', 'usual', inTehran('10T21:59'))
  const business = salon.businesses.get(MAIN)
  if (!business) throw new Error('The seed has no business.')
  salon.businesses.put({ ...business, settings: { ...business.settings, smsSilenceWindowEnabled: true } })
  // The clock moves first and catchUp runs before the new message, so what has fallen due is
  // already stored when the count is taken.
  const sendAt = (time: string, kind = 'appointment_confirmation') => {
    salon.clock.set(inTehran(time))
    salon.catchUp()
    const { error } = sendSms(salon, MAIN, kind, '09120000000')
    return [error, salon.sms.where('recipientPhone', '09120000000').length]
  }
  expect(sendAt('10T21:59')).toEqual([null, 1])
  expect(sendAt('10T22:00')).toEqual(['silence_deferred', 1])
  // A message of the kind 'system' goes out inside the window.
  expect(sendAt('10T23:00', 'system')).toEqual([null, 2])
  expect(sendAt('11T07:59')).toEqual(['silence_deferred', 2])
  // Two messages have gone out, and the two deferred ones have cost nothing yet.
  expect(salon.businesses.get(MAIN)?.smsCredits).toBe(business.smsCredits - 2)
  // The two stored before, the two held at 22:00 and 07:59, and the new one make five.
  expect(sendAt('11T08:00')).toEqual([null, 5])
  expect(salon.businesses.get(MAIN)?.smsCredits).toBe(business.smsCredits - 5)
})

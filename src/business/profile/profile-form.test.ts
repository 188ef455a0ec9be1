/*
 * Sends single entries through pickValidFields and then toProfilePatch, as a save does, and
 * compares the resulting patch.
 */
import { expect, test } from 'vitest'
import { type BusinessProfileFormValues, pickValidFields, toProfilePatch } from './profile-form'

// An empty patch means that the entry was refused: 2001 characters are one too many for the
// description. An empty phone or address is valid and stays in the patch, while an empty name is
// left out.
test.each<[Partial<BusinessProfileFormValues>, object]>([
  [{ name: ' سالن ۲۴ ' }, { name: 'سالن ۲۴' }],
  [{ name: ' ' }, {}],
  [{ name: 'Rose' }, {}],
  [{ address: '', name: '' }, { address: '' }],
  [{ description: 'ن'.repeat(2001) }, {}],
  [{ phone: '' }, { phone: '' }],
  [{ phone: '۰۹۱۲ ۱۲۳ ۴۵۶۷' }, { phone: '09121234567' }],
  [{ phone: '+98 (21) 2233-4455' }, { phone: '02122334455' }],
  [{ phone: '22334455' }, { phone: '22334455' }],
  [{ phone: '0912123' }, {}],
  [{ phone: 'ندارد' }, {}],
  [{ pin: { latitude: 35, longitude: 52 } }, { latitude: 35, longitude: 52 }],
  [{ pin: { latitude: null, longitude: null } }, { latitude: null, longitude: null }],
  [{ pin: { latitude: null, longitude: 52 } }, {}],
])('of %j only what is valid is sent', (entered, patch) => {
  expect(toProfilePatch(pickValidFields(entered))).toEqual(patch)
})

import { expect, test } from 'vitest'
import { type AutosaveField, type BusinessProfileFormValues, toProfilePatch } from './profile-form'

const stored = { name: 'رز', description: 'ناخن', phone: '021-88776655', address: 'ونک', latitude: 35, longitude: 51 }

test.each<[AutosaveField, Partial<BusinessProfileFormValues>, object | null]>([
  ['name', { name: ' سالن ۲۴ ' }, { name: 'سالن ۲۴' }],
  ['name', { name: 'رز ' }, null],
  ['name', { name: ' ' }, null],
  ['name', { name: 'Rose' }, null],
  ['address', { address: '', name: '' }, { address: '' }],
  ['description', { description: 'ن'.repeat(2001) }, null],
  ['phone', {}, null],
  ['phone', { phone: '' }, { phone: '' }],
  ['phone', { phone: '۰۹۱۲ ۱۲۳ ۴۵۶۷' }, { phone: '09121234567' }],
  ['phone', { phone: '+98 (21) 2233-4455' }, { phone: '02122334455' }],
  ['phone', { phone: '22334455' }, { phone: '22334455' }],
  ['phone', { phone: '0912123' }, null],
  ['phone', { phone: 'ندارد' }, null],
  ['pin', {}, null],
  ['pin', { longitude: 52 }, { latitude: 35, longitude: 52 }],
  ['pin', { latitude: null, longitude: null }, { latitude: null, longitude: null }],
  ['pin', { latitude: null }, null],
])('leaving %s (case %#) sends only what is valid and changed', (field, entered, patch) => {
  expect(toProfilePatch(field, { ...stored, ...entered }, stored)).toEqual(patch)
})

/*
 * Runs readPickedContacts over a table of device answers and compares the whole result, so that
 * both the list and the bare 'noPhone' are pinned down for single and multiple picks.
 */
import { expect, test } from 'vitest'
import { type DeviceContact, readPickedContacts } from './contact-picker'

/**
 * Direction marks and a no-break space surround the name, and a second number follows: expected
 * are the bare name and the first number alone, as 09120000000.
 */
const sara: DeviceContact = { name: [' \u2068سارا\u2069\u00a0'], tel: ['+98 912 000 0000', '021 1234'] }
const nameless: DeviceContact = { tel: ['0935 000 0000'] }
const numberless: DeviceContact = { name: ['مینا'], tel: [] }

test.each<[string, DeviceContact[], boolean, ReturnType<typeof readPickedContacts>]>([
  ['one contact', [sara], false, [{ name: 'سارا', phone: '09120000000' }]],
  ['one without a name', [nameless], false, [{ name: 'مشتری جدید', phone: '09350000000' }]],
  ['one without a number', [numberless], false, 'noPhone'],
  ['nobody', [], false, []],
  ['several, one without a number', [numberless, nameless], true, [{ name: 'مشتری جدید', phone: '09350000000' }]],
  ['several without a number', [numberless, numberless], true, 'noPhone'],
])('picking %s', (_, found, multiple, expected) => {
  expect(readPickedContacts(found, { multiple, defaultName: 'مشتری جدید' })).toEqual(expected)
})

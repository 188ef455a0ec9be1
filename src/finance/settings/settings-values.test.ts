import { expect, test } from 'vitest'
import { readCardTexts, toPolicyChoice } from './settings-values'

const VALID = { card: '6037 9900-0000 1234', holder: ' نگار ', deposit: '2000' }

test('the card goes out as its digits, the deposit in rials', () => {
  expect(readCardTexts(VALID).body).toEqual({
    cardNumber: '6037990000001234',
    accountHolderName: 'نگار',
    defaultDepositBaseRials: 20_000,
  })
})

test.each([
  ['card', '603799000000123'],
  ['holder', '  '],
  ['deposit', '0'],
  ['deposit', '1500'],
])('a %s of "%s" holds the save back, and only it is marked', (field, text) => {
  expect(readCardTexts({ ...VALID, [field]: text })).toEqual({
    body: null,
    isRefused: { card: false, holder: false, deposit: false, [field]: true },
  })
})

test('a policy that is not known is left to the manager', () => {
  expect(['KEEP_DEPOSIT', 'SPLIT'].map(toPolicyChoice)).toEqual(['KEEP_DEPOSIT', 'MANAGER_DECISION'])
})

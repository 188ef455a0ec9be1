/*
 * Checks how typed card texts are parsed, which of them are refused, and how an unknown policy is
 * read.
 */
import { expect, test } from 'vitest'
import { findCardFaults, readCardTexts, toPolicyChoice } from './settings-values'

/**
 * Spaces, a dash and padding around the name are there to be stripped; 2000 toman make 20000
 * rials.
 */
const VALID = { cardNumber: '6037 9900-0000 1234', accountHolderName: ' نگار ', defaultDepositBaseRials: '2000' }

test('the card goes out as its digits, the deposit in rials', () => {
  expect(readCardTexts(VALID)).toEqual({
    cardNumber: '6037990000001234',
    accountHolderName: 'نگار',
    defaultDepositBaseRials: 20_000,
  })
})

test.each([
  ['cardNumber', '603799000000123'],
  ['accountHolderName', '  '],
  ['defaultDepositBaseRials', '0'],
  ['defaultDepositBaseRials', '1500'],
])('a %s of "%s" is refused, and only it is marked', (field, text) => {
  // The computed key comes last and overrides its false, so exactly one fault is expected.
  expect(findCardFaults(readCardTexts({ ...VALID, [field]: text }))).toEqual({
    cardNumber: false,
    accountHolderName: false,
    defaultDepositBaseRials: false,
    [field]: true,
  })
})

test('a policy that is not known is left to the manager', () => {
  expect(['KEEP_DEPOSIT', 'SPLIT'].map(toPolicyChoice)).toEqual(['KEEP_DEPOSIT', 'MANAGER_DECISION'])
})

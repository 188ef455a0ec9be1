/*
 * Covers the token helpers and the counting of a message's length: translation between labels and
 * keys, insertion at a selection, and the split into parts of 70 characters.
 */
import { expect, test } from 'vitest'
import { findBodyIssue, getBodyStats, getSmsPartUsage } from './campaign-body'
import { findUnknownTokens, insertTokenAtSelection, toTokenKeyForm, toTokenLabelForm } from './campaign-tokens'

const NAME = '{{نام مشتری}}'

test('only known tokens change their form', () => {
  // In the triple braces only the inner pair belongs to the token; the outer ones stay as plain
  // text.
  const typed = `${NAME} {{x}} {{نام کسب\u200cوکار}} {{وب\u200cسایت}} {{{تلفن کسب\u200cوکار}}}`
  const sent = '{{name}} {{x}} {{business_name}} {{website}} {{{business_phone}}}'
  expect(toTokenKeyForm(typed)).toBe(sent)
  expect(toTokenLabelForm(sent)).toBe(typed)
})

test('a token must be written exactly, and each unknown one is named once', () => {
  expect(findUnknownTokens(`{{name}}${NAME}{{ name}}{{Name}}{{}}{{}}{{constructor}}`)).toEqual([
    ' name',
    'Name',
    '',
    'constructor',
  ])
})

// The bar marks the caret. A reversed range (3 to 1) is put in order, NaN and 99 both mean the
// end, and no space is added where one follows already.
test.each([
  ['ab', 2, 2, `ab${NAME} |`],
  ['a b', 1, 1, `a${NAME}| b`],
  ['abcd', 3, 1, `a${NAME} |d`],
  ['ab', Number.NaN, 99, `ab${NAME} |`],
])('a token goes into "%s" from %d to %d', (text, start, end, withCaret) => {
  const { value, caret } = insertTokenAtSelection(text, 'name', start, end)
  expect(`${value.slice(0, caret)}|${value.slice(caret)}`).toBe(withCaret)
})

test.each([
  [0, 0, 70],
  [70, 1, 0],
  [71, 2, 69],
  [700, 10, 0],
])('%d characters are %d parts', (length, slots, remaining) => {
  expect(getSmsPartUsage(length)).toEqual({ slots, remaining })
})

test('characters are counted as typed, parts as a customer gets them', () => {
  expect(getBodyStats(' 💇\u200c\nب ', {}).codePoints).toBe(4)
  // The token takes 13 characters as typed, so 13 + 66 = 79. The sample name has 4, so the
  // customer gets 70, which is just one part.
  expect(getBodyStats(NAME + 'ا'.repeat(66), { name: 'نگار' })).toMatchObject({ codePoints: 79, slots: 1 })
})

// Each emoji is one code point though it takes two string units, so 700 of them still fit. The
// third text has 4 + 697 = 701 characters, and its length is reported before its unknown token.
test.each([
  ['blank', ' \n', 'validation.bodyEmpty'],
  ['700 emoji', '💇'.repeat(700), null],
  ['too long and unknown', `{{}}${'ا'.repeat(697)}`, 'validation.bodyTooLong'],
  ['unknown', 'سلام {{}}', 'validation.unknownToken'],
])('a text that is %s', (_, text, issue) => expect(findBodyIssue(text)).toBe(issue))

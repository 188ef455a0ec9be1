import { normalizeDigits } from './digits'
import { sanitizePhoneNumber } from './phone'

/** Letters that look alike, or that most people type without their marks. */
const PLAIN_LETTERS: Record<string, string> = {
  ي: 'ی',
  ى: 'ی',
  ئ: 'ی',
  ك: 'ک',
  ة: 'ه',
  ۀ: 'ه',
  ؤ: 'و',
  آ: 'ا',
  أ: 'ا',
  إ: 'ا',
}

/** The half-space and other marks without a width, vowel signs and the line that stretches a word. */
const UNHEARD = /[\p{Cf}\p{Mn}ـ]/gu

/** Its words as people hear them. The spaces in "0912 111 0022" part no words. */
const listWords = (text: string): string[] =>
  normalizeDigits(text)
    .replace(/[يىئكةۀؤآأإ]/g, (letter) => PLAIN_LETTERS[letter] ?? letter)
    .replace(UNHEARD, '')
    .replace(/(\d)\s+(?=\d)/g, '$1')
    .toLocaleLowerCase('fa')
    .split(/\s+/)
    .filter(Boolean)

/** What tells whether two texts are the same: "پاک‌سازی", "پاک سازی" and "پاكسازي" are one word. */
export const toSearchable = (text: string): string => listWords(text).join('')

const PHONE_PART = /^(?:\+|00)?[\d\s().-]{4,}$/

/** The words of a search. A phone number, or the first part of one, is looked for as it is stored: "0912…". */
export function readSearch(typed: string): string {
  const words = typed.trim()
  const number = normalizeDigits(words).replace(/\p{Cf}/gu, '')
  return PHONE_PART.test(number) ? sanitizePhoneNumber(number.replace(/^(?:\+|00)98/, '0').replace(/^00/, '0')) : words
}

/** Some write "پاک سازی" and others "پاکسازی", so a word may run on over a space; but it has to begin with a word. */
const hasWord = (words: string[], wanted: string): boolean =>
  words.some((word, index) => word.includes(wanted) || words.slice(index).join('').startsWith(wanted))

/** Whether every word that was typed is in the text. What looks like a phone number may as well be part of a name: "10-12". */
export function matchesSearchText(text: string, query: string): boolean {
  const words = listWords(text)
  return [query, readSearch(query)].some((typed) => listWords(typed).every((wanted) => hasWord(words, wanted)))
}

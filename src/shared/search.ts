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

/** Spaces of every width, the marks that a chat puts into a text, vowel signs and the line that stretches a word. */
const UNHEARD = /[\s\p{Cf}\p{Mn}ـ]/gu

/** What is left of a text when only what people hear counts: "پاک‌سازی", "پاک سازی" and "پاكسازي" are one word. */
export const toSearchable = (text: string): string =>
  normalizeDigits(text)
    .replace(/[يىئكةۀؤآأإ]/g, (letter) => PLAIN_LETTERS[letter] ?? letter)
    .replace(UNHEARD, '')
    .toLocaleLowerCase('fa')

const PHONE_PART = /^(?:\+|00)?[\d\s().-]{4,}$/

/** The words of a search. A phone number, or the first part of one, is looked for as it is stored: "0912…". */
export function readSearch(typed: string): string {
  const words = typed.trim()
  const number = normalizeDigits(words).replace(/\p{Cf}/gu, '')
  return PHONE_PART.test(number) ? sanitizePhoneNumber(number.replace(/^(?:\+|00)98/, '0').replace(/^00/, '0')) : words
}

/** What looks like a phone number may as well be part of a name: "10-12". */
export const matchesSearchText = (text: string, query: string): boolean =>
  [query, readSearch(query)].some((words) => toSearchable(text).includes(toSearchable(words)))

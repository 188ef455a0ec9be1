/** Words that the service fills in for each recipient. It gets their keys; people read and type their labels. */
export const SMS_CAMPAIGN_TOKENS = [
  { key: 'name', label: 'نام مشتری' },
  { key: 'gender_prefix', label: 'پیشوند جنسیت' },
  { key: 'business_name', label: 'نام کسب‌وکار' },
  { key: 'business_phone', label: 'تلفن کسب‌وکار' },
  { key: 'website', label: 'وب‌سایت' },
  { key: 'last_service', label: 'آخرین خدمت' },
  { key: 'last_visit_days', label: 'روز از آخرین مراجعه' },
] as const

type Token = (typeof SMS_CAMPAIGN_TOKENS)[number]
export type TokenKey = Token['key']
export type TokenSamples = Partial<Record<TokenKey, string>>

export type BodySegment = { type: 'text'; value: string } | { type: 'token'; key: string; raw: string; known: boolean }

/**
 * The inner text may hold no brace, so in {{{name}}} the match starts at the second brace and the
 * outer pair is left over as text.
 */
const TOKEN = /\{\{([^{}]*)\}\}/g

/**
 * Compares exactly, without trimming or folding case: " name" and "Name" are unknown. Searching
 * the list also keeps words such as "constructor" from matching an object's inherited members.
 */
const findToken = (inner: string) => SMS_CAMPAIGN_TOKENS.find(({ key, label }) => inner === key || inner === label)

const resolveTokenKey = (inner: string): TokenKey | null => findToken(inner)?.key ?? null

/**
 * The replacement is a function, so a dollar sign in a sample is inserted as it is and not read as
 * a replacement pattern.
 */
const replaceKnownTokens = (text: string, write: (token: Token) => string): string =>
  text.replace(TOKEN, (raw, inner: string) => {
    const token = findToken(inner)
    return token ? write(token) : raw
  })

export const toTokenKeyForm = (text: string) => replaceKnownTokens(text, ({ key }) => `{{${key}}}`)
export const toTokenLabelForm = (text: string) => replaceKnownTokens(text, ({ label }) => `{{${label}}}`)
/**
 * A known token without a sample vanishes, while an unknown one stays in the text as typed.
 */
export const fillTokenSamples = (text: string, samples: TokenSamples) =>
  replaceKnownTokens(text, ({ key }) => samples[key] ?? '')

export function splitBodySegments(text: string): BodySegment[] {
  // Splitting at a pattern with one group leaves the tokens' inner texts at the odd places.
  return text.split(TOKEN).flatMap((piece, index): BodySegment[] => {
    // "a{{name}}" splits into "a", "name" and "". The empty last piece is dropped, but an empty
    // inner text at an odd place is kept as an unknown token.
    if (index % 2 === 0) return piece ? [{ type: 'text', value: piece }] : []
    const key = resolveTokenKey(piece)
    return [{ type: 'token', key: key ?? piece, raw: `{{${piece}}}`, known: key !== null }]
  })
}

const listTokens = (text: string) => splitBodySegments(text).filter((segment) => segment.type === 'token')

export const findUnknownTokens = (text: string): string[] => [
  ...new Set(listTokens(text).flatMap(({ key, known }) => (known ? [] : key))),
]

export function insertTokenAtSelection(text: string, key: TokenKey, start: number, end: number) {
  // Positions that aren't finite become the end of the text, and others are cut to whole numbers
  // within it.
  const places = [start, end].map((place) =>
    Number.isFinite(place) ? Math.min(Math.max(Math.trunc(place), 0), text.length) : text.length,
  )
  const rest = text.slice(Math.max(...places))
  // The added space belongs to the head, so the caret lands behind it; if whitespace follows
  // already, the caret stands before that.
  const head = text.slice(0, Math.min(...places)) + toTokenLabelForm(`{{${key}}}`) + (/^\s/.test(rest) ? '' : ' ')
  return { value: head + rest, caret: head.length }
}

import { MINUTE_MS } from './clock'
import { Refusal } from './http/refusal'
import { type CodePurpose, newId, type Salon, type SentCode } from './salon'

const COOLDOWN_SECONDS = 60
const CODE_LIFE_MS = 5 * MINUTE_MS
const TRIES = 5

const keyOf = (to: string, purpose: CodePurpose): string => `${purpose} ${to}`

/** Sends a code and tells when another may be asked for; until then the first one stands. */
export function sendCode(salon: Salon, to: string, purpose: CodePurpose): { cooldown: number } {
  const now = salon.clock.now()
  const sent = salon.codes.get(keyOf(to, purpose))
  const left = sent ? COOLDOWN_SECONDS - Math.floor((now - sent.sentAt) / 1000) : 0
  if (left > 0) return { cooldown: left }
  const code: SentCode = { id: newId(), to, purpose, code: salon.newCode(), sentAt: now, wrongTries: 0 }
  // Taken out first, so that the latest stands last.
  salon.codes.delete(keyOf(to, purpose))
  salon.codes.set(keyOf(to, purpose), code)
  return { cooldown: COOLDOWN_SECONDS }
}

/** Uses up the code, or refuses it. */
export function spendCode(salon: Salon, to: string, purpose: CodePurpose, typed: string, refusal: number): void {
  const key = keyOf(to, purpose)
  const sent = salon.codes.get(key)
  if (sent && sent.wrongTries >= TRIES) {
    throw new Refusal(429, 'TOO_MANY_TRIES', 'تعداد تلاش‌ها بیش از حد مجاز است. کد تازه‌ای بگیرید.')
  }
  if (!sent || sent.sentAt + CODE_LIFE_MS < salon.clock.now() || sent.code !== typed) {
    if (sent) sent.wrongTries += 1
    throw new Refusal(refusal, 'CODE_INVALID', 'کد تایید نادرست یا منقضی است.')
  }
  salon.codes.delete(key)
}

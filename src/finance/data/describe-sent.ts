import { i18n } from '@/texts'
import { formatMoney } from './money'

/** Of what was sent without an answer: enough to tell whether the form now holds the same. */
export function describeSent(rials: number, ...subjects: (string | undefined)[]): string {
  const amount = i18n.t('finance:desk.sentAmount', { amount: formatMoney(rials) })
  const subject = subjects.filter(Boolean).join('، ')
  return subject ? `${i18n.t('finance:desk.sentSubject', { subject })} ${amount}` : amount
}

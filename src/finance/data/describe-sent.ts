import { i18n } from '@/texts'
import { formatMoney } from './money'

/** Of what was sent without an answer: enough to tell whether the form now holds the same. */
export function describeSent(rials: number, subject?: string): string {
  const amount = i18n.t('finance:desk.sentAmount', { amount: formatMoney(rials) })
  return subject ? `${i18n.t('finance:desk.sentSubject', { subject })} ${amount}` : amount
}

import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/shared/digits'
import { maskCardNumber } from '../data/card-number'
import type { PaymentRequest } from '../data/records'
import { FinanceLine, MoneyLine } from '../kit/FinanceMoney'
import { FinanceStatusBadge } from '../kit/FinanceStatusBadge'

/** What the customer was told to transfer, and where to. */
export function PaymentInstructionCard({ request }: { request: PaymentRequest }) {
  const { t } = useTranslation('finance')
  const suffix = request.kind === 'deposit' ? (request.suffixToman ?? 0) : 0
  return (
    <div className="flex flex-col gap-2 border-hairline border-y py-4">
      <FinanceStatusBadge status={request.status} />
      <MoneyLine label={t('invoice.requested')} rials={request.requested?.rials} />
      <MoneyLine label={t('invoice.base')} rials={request.base?.rials} />
      <FinanceLine label={t('invoice.card')}>
        <bdi dir="ltr">{maskCardNumber(request.cardNumber)}</bdi>
      </FinanceLine>
      <FinanceLine label={t('invoice.holder')}>{request.accountHolderName}</FinanceLine>
      <p className="text-caption text-ink-3">
        {suffix > 0
          ? `${t('invoice.suffix')} ${formatNumber(suffix)} ${t('unit')}. ${t('invoice.suffixNote')}`
          : t('invoice.noSuffix')}
      </p>
    </div>
  )
}

/*
 * Draws an amount with its unit, alone or as a line of a bill. AmountRow keeps the label and the
 * total flag for itself and passes the rest on to Rials, so both take the same amount, sign and
 * class. Its `dt` and `dd` need the `dl` that AmountRows puts around them.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { formatNumber } from '@/shared/digits'

interface RialsProps {
  amount: number
  /**
   * Printed as given and not derived from the amount: without it, a credit and a debit of 500 look
   * the same.
   */
  sign?: '+' | '−'
  className?: string
}

/** The wallet and the gateway count in rials, where the rest of the app shows toman. */
export function Rials({ amount, sign, className }: RialsProps) {
  const { t } = useTranslation('wallet')
  return (
    <span className={joinClassNames('whitespace-nowrap', className)}>
      <bdi dir="ltr">
        {sign}
        {formatNumber(amount)}
      </bdi>{' '}
      <span className="font-normal text-caption text-ink-3">{t('balance.unit')}</span>
    </span>
  )
}

/** The lines of a bill. */
export function AmountRows({ children }: { children: ReactNode }) {
  return <dl className="flex flex-col gap-3 text-body-2">{children}</dl>
}

export function AmountRow({ label, isTotal, ...rials }: RialsProps & { label: string; isTotal?: boolean }) {
  return (
    <div
      className={joinClassNames(
        'flex items-baseline justify-between gap-3',
        isTotal && 'border-hairline border-t pt-3 font-semibold',
      )}
    >
      <dt className={isTotal ? 'text-ink' : 'text-ink-3'}>{label}</dt>
      <dd className="text-ink">
        <Rials {...rials} />
      </dd>
    </div>
  )
}

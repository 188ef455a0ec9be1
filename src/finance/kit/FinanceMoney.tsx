import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { formatNumber } from '@/shared/digits'
import { toMoney } from '../data/money'

const SIZES = { inline: 'font-semibold text-body-2', metric: 'font-bold text-title-2', hero: 'font-bold text-figure' }

interface FinanceMoneyProps {
  rials: number | null | undefined
  /** `hero` is for the one figure of its page. */
  size?: keyof typeof SIZES
}

/** An amount to the rial: in toman where that is a whole number. */
export function FinanceMoney({ rials, size = 'inline' }: FinanceMoneyProps) {
  const { t } = useTranslation('finance')
  const money = toMoney(rials)
  if (!money) return <span className="text-body-2 text-ink-3">{t('notZero')}</span>
  return (
    <span className="whitespace-nowrap text-ink">
      <bdi className={SIZES[size]}>{formatNumber(money.toman ?? money.rials)}</bdi>{' '}
      <span className="font-normal text-caption text-ink-3">{t(money.toman === null ? 'rial' : 'unit')}</span>
    </span>
  )
}

/** A label, and what it names at the far edge. */
export function FinanceLine({ label, children }: { label: string; children: ReactNode }) {
  return (
    <p className="flex items-baseline justify-between gap-3 text-body-2">
      <span className="text-ink-2">{label}</span> <span className="min-w-0 text-end wrap-anywhere">{children}</span>
    </p>
  )
}

export function MoneyLine({ label, rials }: { label: string; rials: number | null | undefined }) {
  return (
    <FinanceLine label={label}>
      <FinanceMoney rials={rials} />
    </FinanceLine>
  )
}

/** A figure that stands by itself, under its caption. */
export function MoneyFigure({ label, className, ...money }: FinanceMoneyProps & { label: string; className?: string }) {
  return (
    <p className={joinClassNames('flex min-w-0 flex-col items-start', className)}>
      <span className="text-caption text-ink-3">{label}</span> <FinanceMoney size="metric" {...money} />
    </p>
  )
}

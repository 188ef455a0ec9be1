/*
 * Shows the wallet's balance with the credit and gifted amounts beneath it, and offers the top-up.
 * Two missing props steer it independently: without `wallet`, skeletons stand in for the figures
 * and the button is disabled; without `onTopUp`, the button is left out and a hint appears at the
 * bottom.
 */
import { CreditCard, Gift, type LucideIcon, Plus, Wallet } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { WalletBalance } from '@/shared/lib/api/openapi/records/billing'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import { Rials } from './Rials'

interface FigureProps {
  icon: LucideIcon
  label: string
  amount: number
  className?: string
}

/**
 * The label comes first in the markup, as a `dl` needs it, and the reversed column puts it below
 * the amount on screen. A given `className` replaces the default and isn't added to it, so the
 * main balance doesn't end up with two sizes and weights.
 */
function Figure({ icon: Icon, label, amount, className = 'font-semibold text-body-2' }: FigureProps) {
  return (
    <dl className="flex flex-1 flex-col-reverse">
      <dt className="flex items-center gap-1.5 text-caption text-ink-3">
        <Icon aria-hidden className="size-4 text-icon-faint" strokeWidth={1.75} />
        {label}
      </dt>
      <dd className="text-ink">
        <Rials amount={amount} className={className} />
      </dd>
    </dl>
  )
}

interface WalletBalanceCardProps {
  /** Missing while it is read. */
  wallet: WalletBalance | undefined
  /** Missing for whoever may not top up. */
  onTopUp: (() => void) | undefined
}

/**
 * What is tested is the wallet object and not its amounts, so a balance of 0 is drawn as a figure
 * and not as a skeleton.
 */
export function WalletBalanceCard({ wallet, onTopUp }: WalletBalanceCardProps) {
  const { t } = useTranslation('wallet')
  return (
    <Section
      tourAnchor={TOUR_ANCHORS.walletBalance}
      icon={<Wallet aria-hidden />}
      title={t('title')}
      subtitle={t('description')}
      action={
        onTopUp && (
          <Button size="sm" disabled={!wallet} onClick={onTopUp}>
            <Plus aria-hidden />
            {t('topUp.cta')}
          </Button>
        )
      }
      className="flex flex-col gap-4"
    >
      {wallet ? (
        <>
          <Figure icon={Wallet} label={t('balance.label')} amount={wallet.balance} className="font-bold text-figure" />
          <div className="flex flex-wrap gap-3">
            <Figure icon={CreditCard} label={t('balance.creditLabel')} amount={wallet.creditBalance} />
            <Figure icon={Gift} label={t('balance.giftedLabel')} amount={wallet.giftedBalance} />
          </div>
        </>
      ) : (
        <div className="grid grid-cols-2 gap-x-3 gap-y-4">
          <Skeleton className="col-span-2 h-15" />
          <Skeleton className="h-11" />
          <Skeleton className="h-11" />
        </div>
      )}
      {!onTopUp && <p className="text-caption text-ink-3">{t('topUp.memberHint')}</p>}
    </Section>
  )
}

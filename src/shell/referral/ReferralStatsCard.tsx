/*
 * Sums up the user's invitations in three figures. The count of invitations comes from the page,
 * while the rewards and the money are computed from a history query made here. The tiles share one
 * loading state, and a history that couldn't be read costs only the two figures that rest on it.
 */
import { BadgeCheck, type LucideIcon, UsersRound, Wallet } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { getReadState } from '@/session/read-state'
import { toPersianDigits } from '@/shared/digits'
import { Amount } from '@/ui/Amount'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import { useReferralHistory } from './referral-history.query'
import { computeReferralStats } from './referral-rules'

/**
 * The reward figures cover at most this many history entries, as only the first page is read.
 */
const REFERRAL_STATS_HISTORY_LIMIT = 50

export function ReferralStatsCard({ qualifiedCount, isMeLoading }: { qualifiedCount: number; isMeLoading: boolean }) {
  const { t } = useTranslation('referral', { keyPrefix: 'stats' })
  const history = useReferralHistory({ limit: REFERRAL_STATS_HISTORY_LIMIT })
  const isLoading = isMeLoading || getReadState([history]) === 'loading'
  // Without data the empty list yields zeros, and the two reward tiles show a dash in place of
  // those, since 0 would read as nothing earned.
  const stats = computeReferralStats(qualifiedCount, history.data?.items ?? [])
  return (
    <Section title={t('title')}>
      <dl className="flex flex-wrap justify-between gap-x-5 gap-y-3">
        <ReferralStatTile label={t('invitations')} icon={UsersRound} isLoading={isLoading}>
          {toPersianDigits(stats.invitationsCount)}
        </ReferralStatTile>
        <ReferralStatTile label={t('activated')} icon={BadgeCheck} isLoading={isLoading}>
          {history.data ? toPersianDigits(stats.activatedRewardsCount) : '—'}
        </ReferralStatTile>
        <ReferralStatTile label={t('walletReward')} icon={Wallet} isLoading={isLoading}>
          {history.data ? <Amount rials={stats.walletRialsEarned} /> : '—'}
        </ReferralStatTile>
      </dl>
    </Section>
  )
}

interface ReferralStatTileProps {
  label: string
  icon: LucideIcon
  isLoading: boolean
  children: ReactNode
}

/**
 * The label comes first in the markup, as a `dl` needs, and the reversed column puts the figure
 * above it.
 */
function ReferralStatTile({ label, icon: Icon, isLoading, children }: ReferralStatTileProps) {
  return (
    <div className="flex flex-col-reverse">
      <dt className="flex items-center gap-1.5 text-caption text-ink-3">
        <Icon aria-hidden className="size-4" strokeWidth={1.75} />
        {label}
      </dt>
      <dd className="font-bold text-ink text-title-2">
        {isLoading ? <Skeleton className="my-1.5 h-5 w-14 rounded-small" /> : children}
      </dd>
    </div>
  )
}

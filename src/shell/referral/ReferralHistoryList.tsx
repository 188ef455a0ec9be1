/*
 * Lists what has happened with the user's invitations, page by page. `useGrowingReferralHistory`
 * supplies the rows and the state of loading further ones; `Loaded` chooses between placeholder,
 * failure and content. Each entry becomes a row with its kind, date, status and, where there is
 * one, its prize, with text keys and badge colours taken from the referral rules. An empty history
 * gets a picture and a short text instead of a list.
 */
import { Gift, UserRoundPlus } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { ReferralHistoryKind } from '@/shared/lib/api/openapi/enumerations'
import type { ReferralHistoryItem } from '@/shared/lib/api/openapi/records/referral'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { Badge } from '@/ui/Badge'
import { InviteFriendsIllustration } from '@/ui/illustrations/InviteFriendsIllustration'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { LoadMore, type MoreRows } from '@/ui/lists/LoadMore'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { Empty, EmptyDescription, EmptyHeader, EmptyTitle } from '@/ui/screens/StateScreen'
import { Loaded } from '../page/Loaded'
import { useGrowingReferralHistory } from './referral-history.query'
import { formatReferralPrize } from './referral-prizes'
import { referralHistoryKindKey, referralHistoryStatusKey, referralHistoryStatusVariant } from './referral-rules'

export function ReferralHistoryList() {
  const { t } = useTranslation('referral', { keyPrefix: 'history' })
  const history = useGrowingReferralHistory()
  // One foot for two cases: below the rows it follows `history.more`, and when `Loaded` reports a
  // failure it stands alone with a hand-made `failed` state, whose `load` is the retry. Both
  // therefore offer the same texts.
  const foot = (more: MoreRows) => (
    <LoadMore
      more={more}
      label={t('loadMore')}
      failureText={t('loadError')}
      retryLabel={t('retry')}
      className="p-card"
    />
  )
  return (
    <Section flush title={t('title')}>
      <Loaded
        query={history}
        retriesRefusal
        placeholder={<ListSkeleton rows={3} leading="tile" />}
        failure={(retry) => foot({ state: 'failed', load: retry })}
      >
        {(entries) =>
          entries.length === 0 ? (
            <NoInvitations />
          ) : (
            <>
              <ActionList
                showDividers
                items={entries}
                getKey={({ id }) => id}
                renderItem={(entry) => <HistoryRow entry={entry} />}
              />
              {foot(history.more)}
            </>
          )
        }
      </Loaded>
    </Section>
  )
}

/** With the mark that keeps it at the left of the number, where a sign belongs in Persian too. */
const PLUS = '\u200e+'

function HistoryRow({ entry }: { entry: ReferralHistoryItem }) {
  const { t } = useTranslation('referral')
  // Any other kind is drawn as an invited friend, in step with `referralHistoryKindKey`, which
  // gives it the matching title.
  const isReward = entry.kind === ReferralHistoryKind.Reward
  // The entry carries `prizeType` and `payload` itself, so it can be passed as a prize. The result
  // is null without a `prizeType`, and the line with the plus is then left out.
  const prize = formatReferralPrize(entry, t)
  return (
    <ActionListItem
      grouped
      title={t(referralHistoryKindKey(entry.kind))}
      subtitle={
        <>
          {formatPersianDate(entry.createdAt, 'YYYY/MM/DD · HH:mm')}
          {prize && <span className="block text-settled">{`${PLUS}${prize}`}</span>}
        </>
      }
      subtitleClassName="line-clamp-none"
      leadingIcon={isReward ? <Gift aria-hidden /> : <UserRoundPlus aria-hidden />}
      leadingIconColor={isReward ? 'gold' : 'primary'}
      badge={
        <Badge size="sm" variant={referralHistoryStatusVariant(entry.status)}>
          {t(referralHistoryStatusKey(entry.status))}
        </Badge>
      }
    />
  )
}

function NoInvitations() {
  const { t } = useTranslation('referral', { keyPrefix: 'history' })
  return (
    <Empty className="py-8">
      <EmptyHeader>
        <InviteFriendsIllustration size={64} className="mb-3" />
        <EmptyTitle>{t('emptyTitle')}</EmptyTitle>
        <EmptyDescription>{t('emptyDescription')}</EmptyDescription>
      </EmptyHeader>
    </Empty>
  )
}

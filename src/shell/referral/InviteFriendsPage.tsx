/*
 * Shows the page where a user invites friends and follows what came of it. One query for the
 * referral summary feeds the campaign, share, statistics and milestone cards, while the statistics
 * and the history list also read the history themselves. If the summary can't be read, an error
 * screen with a retry takes the place of the whole page; a failed history stays within its own
 * cards.
 */
import { Sparkles } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { isUnreadable } from '@/session/query-helpers'
import { useMyReferral } from '@/session/shared-queries'
import type { ReferralSummary } from '@/shared/lib/api/openapi/records/referral'
import { Badge } from '@/ui/Badge'
import { Container } from '@/ui/Container'
import { InviteFriendsIllustration } from '@/ui/illustrations/InviteFriendsIllustration'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { ReferralHistoryList } from './ReferralHistoryList'
import { ReferralMilestonesCard } from './ReferralMilestonesCard'
import { ReferralShareCard } from './ReferralShareCard'
import { ReferralStatsCard } from './ReferralStatsCard'

const COLUMN = 'flex min-w-0 flex-col gap-3'

/** Each card waits by itself, so that the history is asked for beside the summary. */
export function InviteFriendsPage() {
  const { t } = useTranslation('referral')
  const referral = useMyReferral()
  const { data: summary, isPending: isLoading } = referral
  // Stands before the cards, which would otherwise show the fallbacks below, such as a count of 0,
  // as if they were real.
  if (isUnreadable(referral)) {
    return (
      <ConnectionErrorState
        size="page"
        title={t('connectionError.title')}
        description={t('connectionError.description')}
        onRetry={referral.refetch}
      />
    )
  }
  // Worked out once for two cards, so that the statistics and the milestones rest on the same
  // count. While the summary is pending it is 0, and `isLoading` keeps the cards from showing it.
  const qualifiedCount = summary?.qualifiedCount ?? 0
  return (
    <Container>
      <section aria-label={t('title')} className="grid items-start gap-3 lg:grid-cols-2">
        <div className={COLUMN}>
          <ReferralHero />
          {summary?.hasActiveCampaign && <Campaign summary={summary} />}
          <ReferralShareCard code={summary?.code ?? ''} shareUrl={summary?.shareUrl ?? ''} isLoading={isLoading} />
          <ReferralStatsCard qualifiedCount={qualifiedCount} isMeLoading={isLoading} />
        </div>
        <div className={COLUMN}>
          <ReferralMilestonesCard
            milestones={summary?.milestones ?? []}
            qualifiedCount={qualifiedCount}
            isLoading={isLoading}
          />
          <ReferralHistoryList />
        </div>
      </section>
    </Container>
  )
}

function ReferralHero() {
  const { t } = useTranslation('referral', { keyPrefix: 'hero' })
  // Ties the section to its heading for screen readers; a generated id can't clash with another on
  // the page.
  const headlineId = useId()
  return (
    <section aria-labelledby={headlineId} className="rounded-card border border-accent-edge bg-accent-glow p-card">
      <div className="flex items-center justify-between gap-3">
        <div className="flex min-w-0 flex-col gap-2">
          <Badge variant="outline">
            <Sparkles aria-hidden />
            {t('badge')}
          </Badge>
          <h2 id={headlineId} className="text-balance font-semibold text-ink text-title-3">
            {t('headline')}
          </h2>
        </div>
        <InviteFriendsIllustration size={56} />
      </div>
      <p className="mt-1 text-caption text-ink-2">{t('valueProp')}</p>
    </section>
  )
}

function Campaign({ summary: { campaignName, campaignDescription } }: { summary: ReferralSummary }) {
  // A campaign can be active without having a name or a description; then not even the padded box
  // is left behind.
  if (!campaignName && !campaignDescription) return null
  return (
    <div className="px-4 py-1 wrap-anywhere">
      {campaignName && <p className="font-semibold text-body-2 text-ink">{campaignName}</p>}
      {campaignDescription && <p className="text-caption text-ink-3">{campaignDescription}</p>}
    </div>
  )
}

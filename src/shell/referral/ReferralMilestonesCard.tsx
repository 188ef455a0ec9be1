/*
 * Shows how far the user has come towards each referral milestone. The card picks between a
 * skeleton, nothing and a list; each entry sets out its counts in Persian digits, a bar and the
 * prizes as badges. The counts come ready from the summary, and only the percentage for the bar is
 * worked out, through `getMilestonePercent`.
 */
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { ReferralMilestone } from '@/shared/lib/api/openapi/records/referral'
import { Badge } from '@/ui/Badge'
import { TextSkeleton } from '@/ui/Placeholders'
import { Progress } from '@/ui/Progress'
import { Section } from '@/ui/Section'
import { formatReferralPrizes } from './referral-prizes'
import { getMilestonePercent } from './referral-rules'

interface ReferralMilestonesCardProps {
  milestones: readonly ReferralMilestone[]
  qualifiedCount: number
  isLoading: boolean
}

export function ReferralMilestonesCard({ milestones, qualifiedCount, isLoading }: ReferralMilestonesCardProps) {
  const { t } = useTranslation('referral', { keyPrefix: 'milestones' })
  // Asked before the length: the page passes an empty list while it loads, and the card would
  // otherwise be missing instead of showing its skeleton.
  if (isLoading) {
    return (
      <Section title={t('title')}>
        <TextSkeleton lines={3} />
      </Section>
    )
  }
  if (milestones.length === 0) return null
  return (
    <Section title={t('title')} subtitle={t('qualifiedCount', { count: toPersianDigits(qualifiedCount) })}>
      <ul className="flex flex-col gap-5">
        {milestones.map((milestone) => (
          <Milestone key={milestone.conditionId} milestone={milestone} />
        ))}
      </ul>
    </Section>
  )
}

function Milestone({ milestone }: { milestone: ReferralMilestone }) {
  const { t } = useTranslation('referral')
  // `remaining` is taken as sent and not derived from the other two; it alone decides between the
  // text for what is left and the one for done.
  const { currentCount, threshold, remaining, prizes } = milestone
  // Serves twice, as the visible line and as the name of the bar for screen readers.
  const progress = t('milestones.progress', {
    current: toPersianDigits(currentCount),
    threshold: toPersianDigits(threshold),
  })
  const labels = formatReferralPrizes(prizes, t)
  return (
    <li className="flex flex-col gap-2">
      <div className="flex items-baseline justify-between gap-3">
        <span className="font-semibold text-body-2 text-ink">{progress}</span>
        {remaining > 0 ? (
          <span className="text-caption text-ink-3">
            {t('milestones.remaining', { count: toPersianDigits(remaining) })}
          </span>
        ) : (
          <span className="text-caption text-settled">{t('milestones.remainingDone')}</span>
        )}
      </div>
      <MilestoneProgressBar label={progress} currentCount={currentCount} threshold={threshold} />
      {labels.length > 0 && (
        <div className="flex flex-wrap gap-1.5">
          {labels.map((label, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: prizes have no id, and two may read alike
            <Badge key={index} variant="outline">
              {label}
            </Badge>
          ))}
        </div>
      )}
    </li>
  )
}

type MilestoneProgressBarProps = Pick<ReferralMilestone, 'currentCount' | 'threshold'> & { label: string }

function MilestoneProgressBar({ label, ...counts }: MilestoneProgressBarProps) {
  // The negative scale mirrors the bar, so that it fills from the opposite side to the one
  // `Progress` draws.
  return <Progress aria-label={label} value={getMilestonePercent(counts)} className="h-1.5 -scale-x-100 rounded-full" />
}

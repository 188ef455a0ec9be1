/*
 * Lays out a campaign for reading, from its warnings and status down to the progress, text, phase
 * and send details. The helpers from campaign-view turn the campaign into notices, a percentage, a
 * note key and facts, and this view only decides what is shown and where. Nothing is fetched or
 * changed here: the audience issue, the two flags and the refresh button come from the caller.
 * isTooLate overrides the campaign's own state in several places, as its badge replaces the status
 * and the phase steps disappear.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { Badge } from '@/ui/Badge'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Progress } from '@/ui/Progress'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { PageHeader } from '@/ui/screens/PageHeader'
import { CampaignBodyPreview } from '../body/CampaignBodyPreview'
import { CampaignFacts } from '../record/CampaignFacts'
import { CampaignWarning } from '../record/CampaignNotices'
import type { AudienceStatus } from '../record/campaign-audience'
import { formatCampaignDateTime } from '../record/campaign-schedule'
import { campaignStatusTone, describeCampaignState } from '../record/campaign-status'
import { CampaignPhaseStepper } from './CampaignPhaseStepper'
import {
  getAwaitingCreditsNotice,
  getCampaignProgress,
  getPauseNotice,
  getPhaseNoteKey,
  listSendDetails,
} from './campaign-view'

interface CampaignDetailViewProps {
  campaign: SmsCampaign
  /**
   * Names the text of the first warning. While it is set, it takes the place of the notice about
   * awaited credits.
   */
  audienceIssue: AudienceStatus['issue']
  /** Its send time has passed: it waits for nothing any more. */
  isTooLate: boolean
  isSuspended: boolean
  /**
   * Made by the caller and placed beside the badge; it is left out once the phase is 'done'.
   */
  refreshButton: ReactNode
}

/** A campaign that can't be edited: where it stands, what it says and whom it reaches. */
export function CampaignDetailView({
  campaign,
  audienceIssue,
  isTooLate,
  isSuspended,
  refreshButton,
}: CampaignDetailViewProps) {
  const { t } = useTranslation('smsCampaigns')
  // The order here is the order on the page. Conditions that don't hold leave a falsy entry, which
  // is skipped when the list is drawn. With an audience issue and a suspension, for instance, two
  // warnings appear; a campaign that is too late and has no audience issue gets no credits notice.
  const warnings = [
    audienceIssue ? t(audienceIssue) : !isTooLate && getAwaitingCreditsNotice(campaign),
    isSuspended && t('form.suspended'),
    getPauseNotice(campaign),
    campaign.credits.holdChanged && t('detail.holdChanged'),
  ]
  // If this comes back empty, the header has no description instead of a sentence with a gap in
  // it.
  const time = formatCampaignDateTime(campaign.createdAt)
  // A phase without a note gives no key, and then the line under the steps is dropped together
  // with its border.
  const noteKey = getPhaseNoteKey(campaign)
  return (
    <PageContent className="gap-5">
      <div className="flex flex-col gap-3">
        {warnings.map((text) => text && <CampaignWarning key={text}>{text}</CampaignWarning>)}
        <div className="flex h-8 items-center justify-between px-4">
          <Badge variant="secondary" size="sm">
            {t('detail.kind')}
          </Badge>
          {campaign.phase !== 'done' && refreshButton}
        </div>
        <PageHeader
          title={campaign.title}
          description={time && t('detail.registeredAt', { time })}
          action={
            <Badge role="status" variant={isTooLate ? 'secondary' : campaignStatusTone(campaign.status)}>
              {isTooLate ? t('status.tooLate') : describeCampaignState(campaign)}
            </Badge>
          }
        />
      </div>
      <SendProgress percent={getCampaignProgress(campaign)} />
      <LabeledGroup label={t('form.body')}>
        <div className="rounded-card bg-sunken px-4 py-3.5">
          <CampaignBodyPreview body={campaign.body} />
        </div>
      </LabeledGroup>
      {!isTooLate && (
        <Section className="flex flex-col gap-3">
          <CampaignPhaseStepper phase={campaign.phase} />
          {noteKey && <p className="border-hairline border-t pt-3 text-caption text-ink-2">{t(noteKey)}</p>}
        </Section>
      )}
      <LabeledGroup label={t('detail.sendDetails')}>
        <Section flush>
          <CampaignFacts facts={listSendDetails(campaign)} className="px-card" />
        </Section>
      </LabeledGroup>
    </PageContent>
  )
}

/**
 * The number is written in Persian digits, and the bar is mirrored by its negative horizontal
 * scale to suit text that runs from right to left.
 */
function SendProgress({ percent }: { percent: number | null }) {
  const { t } = useTranslation('smsCampaigns')
  // Only null means that there is no progress to show. 0 passes this check and draws an empty bar
  // with its label.
  if (percent === null) return null
  return (
    <div className="flex flex-col gap-2 px-4">
      <p className="flex justify-between text-caption text-ink-2">
        {t('detail.progress')}
        <span className="font-semibold text-ink">{toPersianDigits(percent)}٪</span>
      </p>
      <Progress aria-label={t('detail.progress')} value={percent} className="h-1.5 -scale-x-100 rounded-full" />
    </div>
  )
}

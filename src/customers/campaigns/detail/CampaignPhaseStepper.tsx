/*
 * Draws the campaign phases as numbered circles in a row, joined by lines. The place of the given
 * phase in CAMPAIGN_PHASES alone decides how the steps look: those before it are complete, those
 * after it upcoming.
 */
import { Check } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { toPersianDigits } from '@/shared/digits'
import type { SmsCampaignPhase } from '@/shared/lib/api/openapi/enumerations'
import { CAMPAIGN_PHASES } from '../record/campaign-status'

/**
 * The keys must match the values of `state` below, which picks the look by name.
 */
const STEP_LOOKS = {
  complete: 'bg-accent-tint text-accent-pressed',
  current: 'bg-accent text-white',
  upcoming: 'bg-sunken text-ink-3',
}

/** How far a campaign has come. */
export function CampaignPhaseStepper({ phase }: { phase: SmsCampaignPhase }) {
  const { t } = useTranslation('smsCampaigns')
  // indexOf gives -1 for a phase that isn't in the list; the floor of 0 then marks the first step
  // as current instead of none.
  const current = Math.max(0, CAMPAIGN_PHASES.indexOf(phase))
  return (
    <ol aria-label={t('detail.phaseLabel')} className="-mx-2 grid grid-cols-4">
      {CAMPAIGN_PHASES.map((step, index) => {
        // With current = 2, steps 0 and 1 get a check mark, step 2 shows the digit 3 and step 3
        // the digit 4. The line after a step is coloured when that step is complete, so the last
        // coloured line ends at the current circle.
        const state = index === current ? 'current' : index < current ? 'complete' : 'upcoming'
        return (
          <li
            key={step}
            aria-current={state === 'current' ? 'step' : undefined}
            className="relative flex flex-col items-center gap-1.5"
          >
            <span
              aria-hidden
              className={joinClassNames(
                'flex size-7 items-center justify-center rounded-full font-semibold text-small',
                STEP_LOOKS[state],
              )}
            >
              {state === 'complete' ? <Check className="size-4" strokeWidth={2} /> : toPersianDigits(index + 1)}
            </span>
            <span
              className={joinClassNames(
                'text-center text-small',
                state === 'current' ? 'font-semibold text-ink' : 'font-normal text-ink-3',
              )}
            >
              {t(`list.phase.${step}`)}
            </span>
            {index < CAMPAIGN_PHASES.length - 1 && (
              <span
                aria-hidden
                className={joinClassNames(
                  'absolute start-[calc(50%+20px)] top-3.5 h-px w-[calc(100%-40px)]',
                  state === 'complete' ? 'bg-accent' : 'bg-line',
                )}
              />
            )}
          </li>
        )
      })}
    </ol>
  )
}

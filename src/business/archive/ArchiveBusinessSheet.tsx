/*
 * Draws the drawer in which a business is archived, one step at a time. `useArchiveFlow` holds the
 * state and says which step it is; the table of steps gives the title and body for it, and
 * `ArchiveButtons` gives the footer. The same `flow` object goes to both, so a button that changes
 * the step redraws title, body and buttons together.
 */
import type { ComponentType } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { TextKey } from '@/texts'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { BlockingVisits, OpenPayment, Success } from './ArchiveAnswers'
import { ArchiveButtons } from './ArchiveButtons'
import { Checking, Confirmation, Consequences, FutureVisits, Reason } from './ArchiveQuestions'
import { type ArchiveStep, getArchiveStepProgress } from './archive-steps'
import { type ArchiveBusinessSheetProps, type ArchiveFlow, useArchiveFlow } from './use-archive-flow'

/**
 * `satisfies` makes a missing or misspelt step a type error, while `as const` keeps each title a
 * literal key that `t` can check. Every body takes the same `flow` prop at most, so the sheet can
 * render whichever one comes without knowing it.
 */
const STEPS = {
  loading: { title: 'archive.sheetTitle', Body: Checking },
  consequences: { title: 'archive.consequencesTitle', Body: Consequences },
  appointments: { title: 'archive.appointmentsStepTitle', Body: FutureVisits },
  reason: { title: 'archive.reasonStepTitle', Body: Reason },
  confirm: { title: 'archive.confirmStepTitle', Body: Confirmation },
  appointments_retry: { title: 'archive.appointmentsRetryTitle', Body: BlockingVisits },
  blocker_checkout: { title: 'archive.blockerCheckoutTitle', Body: OpenPayment },
  success: { title: 'archive.successTitle', Body: Success },
} as const satisfies Record<ArchiveStep, { title: TextKey<'business'>; Body: ComponentType<{ flow: ArchiveFlow }> }>

/**
 * Has no state of its own. The drawer can't be dismissed while the archiving runs, so the answer
 * to it isn't missed.
 */
export function ArchiveBusinessSheet(props: ArchiveBusinessSheetProps) {
  const { t } = useTranslation('business')
  const flow = useArchiveFlow(props)
  // `Body` has a capital letter because JSX would take a lower-case name for an HTML tag.
  const { title, Body } = STEPS[flow.step]
  // May be empty for a step outside the numbered sequence, and then the progress line is left out.
  const progress = getArchiveStepProgress(flow.step)
  return (
    <ResponsiveDrawer
      open={props.open}
      onOpenChange={flow.close}
      dismissible={!flow.isArchiving}
      title={<span className="line-clamp-2 wrap-anywhere">{t(title, { name: props.businessName })}</span>}
      description={flow.step === 'consequences' && t('archive.consequencesDescription')}
      footer={
        // Keyed, or the focus would stay on a button that has come to mean something else.
        <div key={flow.step} className="flex w-full flex-wrap-reverse gap-2 *:min-w-fit *:flex-1">
          <ArchiveButtons flow={flow} />
        </div>
      }
    >
      <div className="flex flex-col gap-4 text-body-2 text-ink-2">
        {progress && (
          <p className="text-caption text-ink-3">
            {t('archive.stepProgress', {
              current: toPersianDigits(progress.current),
              total: toPersianDigits(progress.total),
            })}
          </p>
        )}
        <Body flow={flow} />
      </div>
    </ResponsiveDrawer>
  )
}

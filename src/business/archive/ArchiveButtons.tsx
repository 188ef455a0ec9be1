/*
 * Gives the sheet's footer its buttons and with them decides the way through the archive steps.
 * Three small helpers draw the kinds of button: one aside, one onward and one that archives. Each
 * case of the switch combines them, and a click either changes the flow's progress, closes the
 * sheet or submits.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { type ArchiveProgress, getArchiveReasonText, isBusinessNameConfirmed } from './archive-steps'
import type { ArchiveFlow } from './use-archive-flow'

/** Where each step leads. */
export function ArchiveButtons({ flow }: { flow: ArchiveFlow }) {
  const { t } = useTranslation('business', { keyPrefix: 'archive' })
  const { change, close, isArchiving, others } = flow
  // Decides whether the step about visits is part of the way, both going forward and coming back.
  const hasVisits = flow.upcoming > 0

  // Locked while archiving, so nobody steps away from a request that is under way.
  const aside = (label: string, onClick: () => void) => (
    <Button variant="outline" disabled={isArchiving} onClick={onClick}>
      {label}
    </Button>
  )
  // `changes` is merged in one go, so the step and the answers that belong to it switch together.
  const onward = (label: string, changes: Partial<ArchiveProgress>, isReady = true) => (
    <Button disabled={!isReady} onClick={() => change(changes)}>
      {label}
    </Button>
  )
  // The only kind with a busy state, as it alone starts the request.
  const archive = (label: string, onClick: () => void, isReady = true) => (
    <Button
      variant="destructive"
      disabled={!isReady}
      loading={isArchiving}
      busyLabel={t('archiving')}
      onClick={onClick}
    >
      {label}
    </Button>
  )

  switch (flow.step) {
    case 'loading':
    case 'blocker_checkout':
      return aside(t('cancel'), close)
    // Going on clears the choice and the acknowledgement, so an answer from an earlier round isn't
    // carried over.
    case 'consequences':
      return (
        <>
          {aside(t('cancel'), close)}
          {onward(t('continue'), { step: hasVisits ? 'appointments' : 'reason', choice: null, isAcknowledged: false })}
        </>
      )
    // Opens only once acknowledged, and records the choice to cancel the visits on the way to the
    // reason.
    case 'appointments':
      return (
        <>
          {aside(t('cancel'), close)}
          {onward(t('appointmentsContinue'), { step: 'reason', choice: 'cancel' }, flow.isAcknowledged)}
        </>
      )
    // With no upcoming visits, back skips their step, just as the way forward did.
    case 'reason':
      return (
        <>
          {aside(t('back'), () => change({ step: hasVisits ? 'appointments' : 'consequences' }))}
          {onward(t('continue'), { step: 'confirm' }, getArchiveReasonText(flow) !== '')}
        </>
      )
    // The typed name has to match before the button opens. `submit` is wrapped so that a click
    // event can't arrive as its argument, which the retry step sets to true.
    case 'confirm':
      return (
        <>
          {aside(t('back'), () => change({ step: 'reason' }))}
          {archive(t('confirmAction'), () => flow.submit(), isBusinessNameConfirmed(flow.typedName, flow.businessName))}
        </>
      )
    // Offers two ways out besides trying again: back to the confirmation, or to the visits with
    // the choice set to manage and the acknowledgement taken back.
    case 'appointments_retry':
      return (
        <>
          {aside(t('back'), () => change({ step: 'confirm' }))}
          {aside(t('appointmentsRetryManage'), () =>
            change({ step: 'appointments', choice: 'manage', isAcknowledged: false }),
          )}
          {archive(t('appointmentsRetryAction'), () => flow.submit(true))}
        </>
      )
    case 'success': {
      const [first] = others
      // Text only when exactly one other business is left; otherwise a falsy value, and the label
      // falls back to choosing or creating one. The click closes the sheet in all three cases.
      const onlyOther = others.length === 1 && first && t('goToWorkspace', { name: first.name })
      return (
        <Button className="min-w-0!" onClick={close}>
          <span className="truncate">{onlyOther || t(first ? 'chooseWorkspace' : 'createWorkspace')}</span>
        </Button>
      )
    }
  }
}

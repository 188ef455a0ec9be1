/*
 * Offers a button for each status the member may give the visit now. One table ties an action,
 * which is what permission is checked against, to the status it leads to and its label; both the
 * buttons and canBecome read it. A press only reports the status through onDecide, and nothing is
 * written here.
 */
import { useTranslation } from 'react-i18next'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import type { TextKey } from '@/texts'
import { Button } from '@/ui/Button'
import { ActionsUnlessWaiting } from '@/ui/press/ActionsUnlessWaiting'
import type { PendingWrite } from '@/ui/press/pending-write'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import type { AppointmentAction } from '../visit/appointment-status-transitions'

/**
 * The action and the status are separate vocabularies; this pairs them so that callers handle
 * statuses only.
 */
interface Decision {
  action: AppointmentAction
  status: AppointmentStatus
  label: TextKey<'appointments'>
  /**
   * Gives the button its destructive, tinted look; left out, it counts as false.
   */
  isRefusal?: boolean
}

/**
 * Buttons follow this order, not that of the allowed set: {cancel, confirm} shows confirm first.
 * An action missing here gets no button, and canBecome is false for its status.
 */
const DECISIONS: readonly Decision[] = [
  { action: 'confirm', status: AppointmentStatus.Confirmed, label: 'detail.buttons.confirm' },
  { action: 'complete', status: AppointmentStatus.Completed, label: 'detail.buttons.complete' },
  { action: 'reject', status: AppointmentStatus.Rejected, label: 'detail.buttons.reject', isRefusal: true },
  { action: 'cancel', status: AppointmentStatus.Cancelled, label: 'detail.buttons.cancel', isRefusal: true },
  { action: 'no_show', status: AppointmentStatus.NoShow, label: 'detail.buttons.noShow', isRefusal: true },
]

/** Whether the visit can still be made what the member is being asked about. */
export const canBecome = (status: AppointmentStatus, allowed: ReadonlySet<AppointmentAction>): boolean =>
  DECISIONS.some((decision) => decision.status === status && allowed.has(decision.action))

interface AppointmentStatusActionsProps {
  allowed: ReadonlySet<AppointmentAction>
  /**
   * Changes the label of the complete button alone; the status it reports stays Completed.
   */
  isAutoCompleted: boolean
  /** Any write to the visit. */
  write: PendingWrite
  /**
   * Receives the target status, not the action.
   */
  onDecide: (status: AppointmentStatus) => void
}

/** What the member can make of the visit now. */
export function AppointmentStatusActions({ allowed, isAutoCompleted, write, onDecide }: AppointmentStatusActionsProps) {
  const { t } = useTranslation('appointments')
  return (
    <StickyActionBar tourAnchor={TOUR_ANCHORS.appointmentActions}>
      <ActionsUnlessWaiting write={write}>
        {DECISIONS.filter(({ action }) => allowed.has(action)).map(({ action, status, label, isRefusal = false }) => (
          <Button
            key={action}
            variant={isRefusal ? 'destructive' : 'default'}
            tinted={isRefusal}
            disabled={write.isPending}
            onClick={() => onDecide(status)}
            className="min-w-0 flex-1 lg:w-50 lg:flex-none"
          >
            {t(action === 'complete' && isAutoCompleted ? 'detailMeta.confirmManualComplete' : label)}
          </Button>
        ))}
      </ActionsUnlessWaiting>
    </StickyActionBar>
  )
}
